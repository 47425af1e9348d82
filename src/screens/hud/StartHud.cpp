/*
 * Connects the screens of a match with the code that drives them. StartHud registers the behaviour
 * classes, then hands over functions and a Hud object that chat, the loading page and MatchView
 * call later. Nothing is shown here. ComingPlayers is one of these functions: it turns the players
 * of the match into cards for the loading page whenever it is asked.
 */
#include "screens/hud/StartHud.h"

#include "gamedata/heroes/CharacterData.h"
#include "gamedata/progress/RankData.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"
#include "screens/chat/CommunicationSystem.h"
#include "screens/frontend/LoadingPlayerPage.h"
#include "screens/hud/GivesWay.h"
#include "screens/hud/Hud.h"
#include "screens/hud/PopupDescriptionPage.h"
#include "screens/hud/activities/GameActivityConsole.h"
#include "screens/hud/alerts/AlertPopup.h"
#include "screens/hud/console/ConfirmPosition.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "screens/hud/console/ConsoleManager.h"
#include "screens/hud/console/GameScene.h"
#include "screens/hud/dead/ConsoleDeadAction.h"
#include "screens/hud/dead/DeadPing.h"
#include "screens/hud/end/GameOverPage.h"
#include "screens/hud/end/LeaveMatch.h"
#include "screens/hud/end/LevelUpPage.h"
#include "screens/hud/end/SummaryBoardPage.h"
#include "screens/hud/end/WinningStreakPage.h"
#include "screens/hud/players/PlayerRow.h"
#include "screens/hud/profile/GiftActionItemSelectPage.h"
#include "screens/hud/profile/PlayerMiniProfilePage.h"
#include "screens/hud/points/RampageCounter.h"
#include "screens/hud/points/RampageObj.h"

namespace {

// None until the match has its players.
std::optional<LoadingPlayerPage::Players> ComingPlayers() {
    // An empty optional means "not known yet", which the caller can tell apart from a list without
    // cards.
    if (PlayingData::players.empty()) return {};
    LoadingPlayerPage::Players cards;
    for (const auto& player : PlayingData::players) {
        // A slot may hold no player. It gets no card, so the position of a card isn't a seat
        // number.
        if (!player) continue;
        const Playing::Compact& brought = player->playingInfo().playingCompact;
        const Character::CharacterData* hero = brought.CharacterData();
        const RankData* rank = RankData::GetRank(std::int32_t(brought.Stored().RankExp));
        // Hero and rank may both be missing from the game data, and the card then has no picture
        // for them. Bots get no rank icon even if a rank was found for them.
        cards.push_back({.userName = player->userName(),
                         .userTeam = player->userTeam(),
                         .avatar = hero ? hero->CharacterAvatar() : nullptr,
                         .rankIcon = rank && !player->isBot() ? rank->Icon() : nullptr,
                         .MapStatus = [player = engine::Ref<PlayingData>(player.get())] {
                             return player ? MapBuildingStatus(player->playingInfo().MapStatus()) : MapBuildingStatus::none;
                         }});
    }
    return cards;
}

}  // namespace

void StartHud() {
    // Templates can only use behaviours that are registered, so a new one for these screens has to
    // join one of these lists.
    engine::AddBehaviourKinds<ConsoleManager, InventoryManager, ActionDisplayObj, AbilityConsoleManager, AbilityBtn, IdleItemConsole,
                              IdleItemConsoleObj>();
    engine::AddBehaviourKinds<TurnTimerDisplay, TurnStateDisplay, VitalsDisplay, UsingActionDisplay, ConfirmTakeAction, ConfirmPosition,
                              ConsoleKeeper, GuidelineManager, ConsoleKeeperObj, GameScene>();
    engine::AddBehaviourKinds<PlayerRow, PlayerCard, BuffDisplayObj, GameActivityConsole, GameActivityObj, RampageObj, RampageCounter,
                              PlayerMiniProfilePage, GiftActionItemSelectPage, GiftCard>();
    engine::AddBehaviourKinds<AlertPopup, TurnAlert, Duel, GrandRampage, Notif, PlayerFace, PlaceRow, Honour, GameOverPage, LeaveMatch>();
    engine::AddBehaviourKinds<SummaryBoardPage, SummaryProgressboard, SummaryBar, SummaryReward, SummaryAllplayer, SummaryPlayerAvatarObj,
                              SummaryReplay, LevelUpPage, WinningStreakPage>();
    engine::AddBehaviourKinds<ConsoleDeadAction, ConsoleDeadActionObj, GivesWay, PopupDescriptionPage>();
    // These are plain assignments: a handler that was set earlier is replaced, not joined.
    CommunicationSystem::onDeadPing = DeadPing::Register;
    CommunicationSystem::onSaid = PlayerRow::Say;
    // The function itself is stored, not its result, so StartHud can run long before there are
    // players.
    LoadingPlayerPage::players = ComingPlayers;
    // MatchView takes over the Hud, and this replaces the console it had before.
    MatchView::Get().console = std::make_unique<Hud>();
    MatchView::Get().makeCard = PlayerRow::MakeCard;
}
