// Seats the players of a match: each client makes the same records.
//
//     PlayingModel::PlayerOffline(4, ticket);               // this player and three bots
//     PlayingModel::OnCreatedOtherAllPlayingData();         // everybody of the room, as the host dealt the seats
#pragma once
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"

namespace PlayingModel {

PlayingData::Ptr OnCreatedMyPlayingData();       // on entering a room
void OnCreatedOtherAllPlayingData();             // when the match begins
PlayingData::Ptr CreateBotPlayer(const std::string& botID);
void PlayerOffline(std::int32_t totalPlayers, const PlayingCompact::PreparingData&);

// Two teams in turn, on the host.
void SimpleTeamSetup();

}  // namespace PlayingModel
