/*
 * Collects the last match in steps: entering a lobby starts its content, the arena adds the seats
 * and preparation, and the end of the game adds the rewards. The match to resume is a second
 * content, set and cleared apart from the first.
 */
#include "player/tools/UtilsMatchMaking.h"

#include "foundation/settings/GameSetting.h"
#include "foundation/time/Time.h"
#include "gamedata/match/PlayModeData.h"
#include "player/UserData.h"
#include "player/views/PlayerEntity.h"
#include "player/views/Profile.h"

void UtilsMatchMaking::OnEnterLobby(const std::string& playmodeID, const std::string& code) {
    // Replaces the whole content, so that no seats or rewards of the match before remain beside
    // the new code.
    onlastgamecontent = Content{.playmodeID = playmodeID, .code = code, .dateTime = Service::Time::TimeServer::master.Time()};
}
void UtilsMatchMaking::OnGameArena(std::any playings, std::shared_ptr<PlayingCompact::PreparingData> preparing) {
    // Without a lobby before it, or after ClearAll, there is no content to fill in, and the call
    // does nothing.
    if (!onlastgamecontent) return;
    onlastgamecontent->playings = std::move(playings);
    onlastgamecontent->preparing = std::move(preparing);
}
void UtilsMatchMaking::OnGameOver(const GameReward::Endgame::EndgameRewardData& endgame) {
    if (onlastgamecontent) onlastgamecontent->endgameRewards = endgame;
}
void UtilsMatchMaking::OnMainmenu(const User::UserData& user) {
    const auto& setting = GameSetting::setting().Override;
    if (!setting.isFixResumeMainmenu || setting.ResumeMainmenuType != std::int32_t(ResumeEvent::Replay)) return;
    const auto& modes = PlayModeData::PlayModeDatas.All();
    // Takes the second mode of the list, or an empty ID when there are fewer than two. The player
    // comes first in a party of four.
    EventOnResumeGame(
        {.resumeEvent = ResumeEvent::Replay,
         .launch = LaunchMode::LaunchType::CASUAL,
         .playmodeID = modes.size() > 1 ? modes[1]->ID : "",
         .code = "XXXXX",
         .characterID = user.PlayerEntity->CharacterDefaultID(),
         .isCreator = true,
         .partyDatas = {
             {user.Profile->DisplayName(), user.Profile->AvatarUrl()}, {"Rampage", "Rampage"}, {"Savior", "Savior"}, {"Alpha", "Alpha"}}});
}
