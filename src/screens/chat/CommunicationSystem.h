// What the players of a room say to each other: lines, faces, pings, votes and gifts. Everybody receives each, the sender too.
//
//     CommunicationSystem::OnSendMessage("Behind you!");
//     CommunicationSystem::OnPing(block.ID);
//
// The sender is the player that the relay reports, whatever the record says.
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

// From this client's player, or from a bot that this client plays.
void OnSendMessage(std::string_view text, std::int32_t emo = -1);
void OnSendMessage(const PlayingData& sender, std::string_view text, std::int32_t emo = -1);
void OnPing(std::int32_t blockID);
void OnDeadPing(std::int32_t blockID);
void OnVote(const PlayingData& to);
void OnGift(const PlayingData& to, const ActionData&);  // to a teammate, while the giver still holds the card

// A dead player marks a block for the living.
inline core::Above<void(PlayingData& who, std::int32_t blockID)> onDeadPing;

// Somebody has said something in a match: words, or a face.
inline core::Above<void(const PlayingData&, const std::string& text, std::int32_t face)> onSaid;

void Callback(std::int32_t seat, const Service::Formula& record);

// Lines that the match itself writes into the chat, with players' names and what they did: "damage", "flag", "dead" ...
namespace OfflineService {
void Say(std::string_view event, const Service::Formula& about);
}

}  // namespace CommunicationSystem
