// Bots: who they are, and their turns. The host plays them through the same functions as a human player uses.
//
//     BotSystem::InitBotPlayer(3);       // three take a seat each; every client makes the same
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "core/Above.h"
#include "match/turn/TurnState.h"

class BlockObj;
class PlayingData;

namespace BotSystem {

// Seats.
void InitBotPlayer(std::int32_t count = -1);
void Add(std::string id = {});  // a name that is free, unless one is given
void Remove(const std::string& id);
void Clear();
void Forget();  // their room is gone
const std::vector<std::shared_ptr<PlayingData>>& BotsPlayingData();
std::string GetNameRandomNotUse(const std::vector<std::string>& alsoTaken = {});

// Turns.
void OnBotAwake(PlayingData&);
bool IsForgotten(const PlayingData&);  // this client should play this bot, but nothing does
void OnBot(TurnState, PlayingData&);
void OnBotFinish(TurnState, PlayingData&);
void OnGameOverStopBot();

// What everybody has seen: noted for the players of the other teams.
enum class Seen { hit, unhide };
void UpdateTag(const PlayingData* of, Seen, std::int32_t blockID, std::int32_t turn);

// For developers, when the bots' settings say so: where a bot looks, and what it has in mind.
void ViewAreaBot(const std::vector<BlockObj*>&);
void Say(const PlayingData& bot, const std::string& thought);
inline core::Above<void(const PlayingData& bot, const std::string& thought)> onSaid;

}  // namespace BotSystem
