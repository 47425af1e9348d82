#include "player/tools/UtilsMatchMaking.h"

#include "foundation/time/Time.h"

void UtilsMatchMaking::OnEnterLobby(const std::string& playmodeID, const std::string& code) {
    onlastgamecontent = Content{.playmodeID = playmodeID, .code = code, .dateTime = Service::Time::TimeServer::master.Time()};
}
void UtilsMatchMaking::OnGameArena(std::any playings, std::shared_ptr<PlayingCompact::PreparingData> preparing) {
    if (!onlastgamecontent) return;
    onlastgamecontent->playings = std::move(playings);
    onlastgamecontent->preparing = std::move(preparing);
}
void UtilsMatchMaking::OnGameOver(const GameReward::Endgame::EndgameRewardData& endgame) {
    if (onlastgamecontent) onlastgamecontent->endgameRewards = endgame;
}
