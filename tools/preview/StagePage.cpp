/*
 * Plays chosen moments of an offline match. For an action or a last blow, Open starts the match
 * and adds a page, which hurries to the first turn. Step then halts the turns and the bots, and a
 * second later Strike calculates one action of the local player and plays it directly.
 * OpenEntrance adds no page, as the match itself shows its entrance.
 */
#include "preview/StagePage.h"

#include "arena/staging/CombatCamera.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/bots/BotSystem.h"
#include "match/event/TakeAction.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "preview/ActionPage.h"
#include "preview/MatchPage.h"
#include "preview/Screen.h"

namespace preview {

void OpenEntrance(const std::string& mode) {
    OpenScreen();
    OpenOwnMatch("green_1", mode == "mode_duel" ? 2 : 6, {}, mode);
}

void StagePage::OpenCloseUp(const std::string& actionID) { Open(actionID, {}, false); }
void StagePage::OpenLastBlow(const std::string& finishHimID) { Open("act_0", finishHimID, true); }

void StagePage::Open(const std::string& actionID, const std::string& finishHimID, bool isLast) {
    OpenScreen();
    OpenOwnMatch("green_1", isLast ? 2 : 6, actionID);
    auto* page = engine::CreateNode("staged")->Add<StagePage>();
    page->action = actionID;
    page->finishHim = finishHimID;
    page->isLast = isLast;
    engine::SetSpeed(6);  // until the match has begun
}
// The speed holds for the whole engine, so it is put back even if the page goes before the match
// has begun.
void StagePage::Removed() { engine::SetSpeed(1); }

void StagePage::Step() {
    TurnBaseManager* turn = TurnBaseManager::Get();
    // isReady lets the rest run only once, although Step is called again and again.
    if (isReady || !turn || !PlayerDisplayObj::displayActive || !PlayerDisplayObj::displayActive->IsTurn()) return;
    isReady = true;
    engine::SetSpeed(1);
    turn->SetSystemPauseTiming(true, GamePauseType::Tutorial);
    BotSystem::OnGameOverStopBot();
    ActionPage::Gather();
    Service::Timmer::Wait(1, GetNode(), [this] { Strike(); });
}

// The local player strikes seat 1. An unknown action leaves the halted match as it is.
void StagePage::Strike() const {
    PlayingData& me = *PlayingData::player;
    PlayingData& other = *PlayingData::OfSeat(1);
    ActionData* blow = ActionData::GetActionData(action);
    if (!blow) return;
    // Set before the action is calculated, so that the finish is known when the blow is the last
    // one.
    me.playingInfo().playingCompact.Data.FinishHimID = finishHim;
    me.playingInfo().playingCompact.Save();
    // For a last blow, up to eight earlier hits bring the other player down to one point or less.
    // Each has its own ID, from "1" to "8", so that they can be told apart.
    for (int i = 1; isLast && other.stateData->Hp.RemainPoint() > 1 && i < 9; ++i) {
        const std::string id = std::to_string(i);
        Service::Formula earlier("hit", true);
        earlier[0].SetUniID(id);
        other.stateData->Hp.AddStack(earlier.GetFormula("hit"));
    }
    // This style needs the two side by side, so the other player is moved to the nearest block
    // without a character.
    if (blow->CombatStyle == "around_blow") {
        const Blocks beside =
            BlockAreaSystem::Filter_NearestSorting(*me.block(), BlockAreaSystem::Filter_NotCharacter(BlockAreaSystem::All()));
        if (!beside.empty()) {
            other.stateData->BlockPosition.Set(beside.front()->ID);
            // The position was changed only in the data; this brings the figure to it.
            other.character()->OnReturn();
        }
    }
    CombatCamera::instance()->isFixCombat = true;
    // An action for a single block is aimed at the player's own block, any other at the block of
    // the opponent.
    const bool isOwn = blow->ActionLenght.areaType == AreaType::single;
    EventRenderManager::TakeAction::Callback(
        &me, EventRenderManager::TakeAction::Calculate(me, *blow, isOwn ? *me.block() : *other.block()), -1);
}

}  // namespace preview
