// Seats the players of a match: each client makes the same records.
//
//     PlayingModel::PlayerOffline(4, ticket);               // this player and three bots
//     PlayingModel::PlayerOffline({.NickName = "Mochi"}, hero, mode, *map);       // the same, and the ticket is made here
//     PlayingModel::OnCreatedOtherAllPlayingData();         // everybody of the room, as the host dealt the seats
#pragma once
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"

namespace Map {
struct MapData;
}

namespace PlayingModel {

PlayingData::Ptr OnCreatedMyPlayingData();       // on entering a room
void OnCreatedOtherAllPlayingData();             // when the match begins
PlayingData::Ptr CreateBotPlayer(const std::string& botID);
void PlayerOffline(std::int32_t totalPlayers, const PlayingCompact::PreparingData&);
// As many bots as their settings say. Values that are fixed for tests come first.
std::shared_ptr<PlayingCompact::PreparingData> PlayerOffline(const PlayingCompact::User&, const PlayingCompact::UserCharacter&,
                                                             PlayModeData* mode, const Map::MapData&);

}  // namespace PlayingModel
