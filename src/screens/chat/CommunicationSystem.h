// What the players of a room say to each other: lines, faces, pings, votes and gifts. Everybody hears each, its sender too.
//
//     CommunicationSystem::OnSendMessage("Behind you!");
//     CommunicationSystem::OnPing(block.ID);
//
// Whoever speaks is the one whom the relay names, whatever the record says.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>

#include "core/Above.h"
#include "foundation/formula/Formula.h"

struct ActionData;
class PlayingData;

namespace CommunicationSystem {

constexpr std::size_t longestLine = 120;  // letters; more doesn't fit into a bubble

// As the player who sits here, or as a bot that is played here.
void OnSendMessage(std::string_view text, std::int32_t emo = -1);
void OnSendMessage(const PlayingData& sender, std::string_view text, std::int32_t emo = -1);
void OnPing(std::int32_t blockID);
void OnDeadPing(std::int32_t blockID);
void OnVote(const PlayingData& to);
void OnGift(const PlayingData& to, const ActionData&);  // a team mate, while the card is still in his hand

// One of the dead marks a block for the living.
inline core::Above<void(PlayingData& who, std::int32_t blockID)> onDeadPing;

// Somebody has said something in a match: words, or a face.
inline core::Above<void(const PlayingData&, const std::string& text, std::int32_t face)> onSaid;

void Callback(std::int32_t seat, const Service::Formula& record);

// Lines that the match itself writes into the chat, of its players' names and what they did: "damage", "flag", "dead" ...
namespace OfflineService {
void Say(std::string_view event, const Service::Formula& about);
}

}  // namespace CommunicationSystem
