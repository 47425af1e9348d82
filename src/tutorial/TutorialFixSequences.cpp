/*
 * Carries out the scripted part of a lesson's step. FixSequence picks a routine by the kind of
 * step; the routine waits for the match frame by frame, stages a move, a tap or a bot's turn, and
 * calls Advance if the step is to end by itself. Routines that set up a tap finish without
 * advancing. The steps build on each other through the state of the match: OpenArena pauses the
 * turn and hides the items, for instance, and later steps lift this. TutorialManager::Instant has
 * to exist wherever a routine advances.
 */
#include "tutorial/TutorialFixSequences.h"

#include "engine/Time.h"
#include "gamedata/progress/TutorialData.h"
#include "match/ArenaManager.h"
#include "match/event/ChooseGround.h"
#include "match/event/EventKey.h"
#include "match/event/TakeAction.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "screens/hud/console/ConfirmTakeAction.h"
#include "tutorial/TutorialManager.h"
#include "tutorial/TutorialTools.h"
#include "ui/overlays/PopupInfoService.h"

namespace TutorialFixSequences {
namespace {

using Step = const TutorialData&;  // a row of the table, so it stays valid
using Tools = TutorialTools;
using Zone = TutorialDisplay::interfacezone;

void Advance(Step step) { TutorialManager::Instant->ForceNextStep(step.TutorialID()); }
PlayingData& Me() { return *PlayingData::player; }

engine::Routine Rest() {
    while (!Tools::Gameplay::IsResting()) co_await engine::NextFrame();
}

// Whether the step's long text hasn't appeared yet or is still being typed.
bool IsTelling(Step step) {
    const TutorialManager& lesson = *TutorialManager::Instant;
    // An empty sequence means that the text is still to come. It is tested first, so the
    // typewriter is asked only once there is one. Steps of any other style count as told.
    return step.DialogStyle == DialogStyle::longText && (lesson.ThisSequence().empty() || lesson.tutorialObj_long->typewriter->IsTyping());
}

engine::Routine AdvanceLater(Step step) {
    while (IsTelling(step)) co_await engine::NextFrame();
    // Counted from the end of the typing: with 3 seconds of typing and a TimeNext of 2, the step
    // ends after about 5.
    co_await engine::Seconds(step.TimeNext);
    Advance(step);
}

engine::Routine OpenArena(Step step) {
    Tools::Arena::OpenArenaTraining();
    while (!ArenaManager::isReady) co_await engine::NextFrame();
    // Everything from here on acts on the match, so it has to come after the arena is ready.
    Tools::Item::FixAction(step.actionID());
    Tools::Gameplay::PauseTurn();
    Tools::Display::CloseInterfaceZone({Zone::idleitems, Zone::rampagebar});  // items come later, and there are no rampage points here
    Advance(step);
}

engine::Routine WaitForTurn(Step step) {
    while (!Tools::Gameplay::IsTurnOf(Me())) co_await engine::NextFrame();
    co_await AdvanceLater(step);
}

engine::Routine Move(Step step) {
    co_await Rest();
    BlockObj* block = BlockObj::GetBlock(step.blockID());
    // Without the block the routine ends but the step does not, unlike in BreakBlock.
    if (!block) co_return;
    TurnBaseManager::Get()->OnWalk();
    while (!block->BlockStatusData.isCanSelect) co_await engine::NextFrame();
    // Reached only when the block can be selected, so that the player isn't asked for a tap too
    // early.
    Tools::FixClickBlock(step.FocusTargetID, *block, step.isMultipleFocus());
}

engine::Routine SelectTarget(Step step) {
    // A negative id stands for the block on which the opponent is; 0 is an ordinary id.
    BlockObj* block = step.blockID() >= 0 ? BlockObj::GetBlock(step.blockID()) : Tools::Bots::Opponent()->block();
    if (!block) co_return;
    while (!block->BlockStatusData.isCanSelect && !ConfirmTakeAction::instance) co_await engine::NextFrame();
    if (ConfirmTakeAction::instance) Advance(step);  // with a single target, the question opens at once
    else Tools::FixClickBlock(step.FocusTargetID, *block, step.isMultipleFocus());
}

engine::Routine Confirm(Step step) {
    // Gives the question a frame in which to open. If there is none by then, nothing is left to
    // confirm and the step is skipped.
    co_await engine::NextFrame();
    if (!ConfirmTakeAction::instance) Advance(step);
}

// For intro_collect the player has to have walked, for intro_endaction to have taken an action. A
// flag that is already set lets the step pass on at once, though still only when the match has
// come to rest.
engine::Routine WaitForPlayer(Step step) {
    const PlayingState& done = *Me().stateData;
    while (!(step.FixSequence == TutorialFixSequence::intro_collect ? done.isWalk : done.isTakeAction).Flag()) co_await engine::NextFrame();
    co_await Rest();
    co_await AdvanceLater(step);
}

// What the player reads disappears once it is closed, or after a while.
engine::Routine Hold(Step step) {
    co_await Rest();
    TurnBaseManager::Get()->OnTakeAction();
    Tools::Item::FixTriggerItem(step.FocusTargetID, step.actionID());
    while (!PopupInfoService::popupinfo) co_await engine::NextFrame();
    TutorialManager::Instant->tutorialObj->GetNode()->SetActive(false);  // it would overlap with the explanation
    // Whichever comes first ends the wait: with a TimeNext of 6, a text closed after 2 seconds
    // ends it at 2, and one left open is closed at 6. Real time is used, so the limit doesn't
    // depend on the match's clock.
    for (const double end = engine::RealTime() + step.TimeNext; PopupInfoService::popupinfo && engine::RealTime() < end;)
        co_await engine::NextFrame();
    PopupInfoService::OnCloseInfo();
    Advance(step);
}

// None of the three kinds advances here; the routine ends as soon as the item or ability is set
// up.
engine::Routine Use(Step step) {
    co_await Rest();
    TurnBaseManager::Get()->OnTakeAction();
    // Brings back the items that OpenArena has hidden.
    if (step.FixSequence == TutorialFixSequence::intro_idleitem) Tools::Display::OpenInterfaceZone({Zone::idleitems});
    if (step.FixSequence == TutorialFixSequence::intro_useitem) Tools::Item::FixClickItem(step.FocusTargetID, step.actionID());
    if (step.FixSequence == TutorialFixSequence::intro_useability) Tools::Item::FixClickAbility(step.FocusTargetID, step.actionID());
}

engine::Routine EndTurn(Step step) {
    co_await Rest();
    // Read before the turn ends. Read afterwards, it could already be the new number, and the loop
    // would wait for one turn more.
    const std::int32_t number = PlayingRoom::TurnRunningNumber.Int();
    Tools::Gameplay::EndTurn();
    while (PlayingRoom::TurnRunningNumber.Int() == number) co_await engine::NextFrame();
    Advance(step);
}

engine::Routine BotMove(Step step) {
    // The reference is held across all the waits, so the opponent must stay in the match until the
    // routine ends.
    PlayingData& bot = *Tools::Bots::Opponent();
    while (!Tools::Gameplay::IsTurnOf(bot)) co_await engine::NextFrame();
    co_await engine::Seconds(step.TimeWaiting);
    Tools::Bots::FixWalk(bot, step.blockID());
    const BlockObj* there = BlockObj::GetBlock(step.blockID());
    while (bot.block() != there) co_await engine::NextFrame();
    // Reaching the block isn't the end of the move: what follows from it has to settle before the
    // lesson speaks again.
    co_await Rest();
    co_await AdvanceLater(step);
}

engine::Routine BotAction(Step step) {
    PlayingData& bot = *Tools::Bots::Opponent();
    while (!Tools::Gameplay::IsTurnOf(bot)) co_await engine::NextFrame();
    co_await engine::Seconds(step.TimeWaiting);
    // With a negative id the action is aimed at the block on which the player stands at this
    // moment.
    Tools::Bots::FixAction(bot, step.actionID(), step.blockID() >= 0 ? step.blockID() : Me().block()->ID);
    while (!EventRenderManager::TakeAction::IsPlaying()) co_await engine::NextFrame();
    // The action has to be seen playing first. Otherwise the match might still be at rest from
    // before, and this would pass at once.
    co_await Rest();
    co_await AdvanceLater(step);
}

engine::Routine BreakBlock(Step step) {
    BlockObj* block = BlockObj::GetBlock(step.blockID());
    // With no block there is nothing to break, so the lesson moves on instead of waiting.
    if (!block) co_return Advance(step);
    Tools::FixClickBlock(step.FocusTargetID, *block);
    constexpr float alert = 2.5f;
    block->look->RedAlert({}, alert);
    // The step's row doesn't change, so with isNextByDialog this loop has no end of its own: it
    // renews the alert every 2.5 seconds until the routine is dropped from outside. Without it the
    // loop is skipped and the block opens below.
    for (; step.isNextByDialog; block->look->RedAlert({}, alert)) co_await engine::Seconds(alert);
    // With a TimeWaiting of 1 the block opens after 3 seconds, when the alert of 2.5 seconds is
    // over.
    co_await engine::Seconds(step.TimeWaiting + 2);
    EventRenderManager::ChooseGround::NpcOpenBlock({block}, nullptr, Service::Formula(EventKey::system_call, true), true);
    co_await AdvanceLater(step);
}

engine::Routine StopTime(Step step) {
    // Both waits are in real seconds, since a wait in game time could hang while time is paused.
    co_await engine::RealSeconds(step.TimeWaiting);
    // One routine serves both kinds: intro_stoptime pauses, intro_starttime resumes.
    Tools::Gameplay::PauseTime(step.FixSequence == TutorialFixSequence::intro_stoptime);
    co_await engine::RealSeconds(step.TimeNext);
    Advance(step);
}

// The clock is stopped again however the step ends.
engine::Routine RunClock(Step step) {
    struct Running {
        Running() { Tools::Gameplay::PauseClock(false); }
        ~Running() {
            // The turn manager may be gone if the match is torn down during the step. With
            // IsAutoContinue the clock is left running.
            if (TurnBaseManager* turn = TurnBaseManager::Get(); turn && !turn->IsAutoContinue) Tools::Gameplay::PauseClock(true);
        }
    };
    while (!Tools::Gameplay::IsTurnOf(Me())) co_await engine::NextFrame();
    // Created only after the wait, so the clock doesn't run during somebody else's turn. Its
    // destructor also runs when the routine is destroyed halfway.
    const Running clock;
    // The clock runs this long in either case, as the routine ends right after it; isNextByDialog
    // only leaves out the advance.
    co_await engine::Seconds(step.TimeNext);
    if (!step.isNextByDialog) Advance(step);  // otherwise it waits until the player has read the text
}

// A turn in which the player is free to do anything.
engine::Routine LetAction(Step step) {
    // Expects the player's turn to have begun. If it hasn't, the loop below ends at once and turns
    // are paused again.
    Tools::Gameplay::ClearPausingTurn();
    while (Tools::Gameplay::IsTurnOf(Me())) co_await engine::NextFrame();
    Tools::Gameplay::PauseTurn();
    co_await AdvanceLater(step);
}

engine::Routine AutoNext(Step step) {
    co_await engine::Seconds(step.TimeWaiting);
    if (step.isNextByDialog) co_await AdvanceLater(step);
}

engine::Routine Room(Step step) {
    using Fix = TutorialFixSequence;
    // The pause comes before the check for the room, so a bot is added or the match started no
    // sooner than TimeWaiting after the step begins.
    if (step.FixSequence != Fix::compete_waitroom) co_await engine::Seconds(step.TimeWaiting);
    while (!Tools::Matchmaking::IsInRoom()) co_await engine::NextFrame();
    if (step.FixSequence == Fix::compete_waitbot) Tools::Matchmaking::AddBot();
    if (step.FixSequence == Fix::compete_go) Tools::Matchmaking::Letsgo();
    Advance(step);
}

// A block that the step only explains.
engine::Routine Look(Step step) {
    // This is also where steps end up that have no sequence of their own, so having no block is
    // normal.
    if (step.blockID() < 0) co_return;
    if (BlockObj* block = BlockObj::GetBlock(step.blockID())) Tools::FixClickBlock(step.FocusTargetID, *block);
    co_return;
}

// These act once and wait for nothing. Apart from add_itembag they leave the step open.
engine::Routine Menu(Step step) {
    using Fix = TutorialFixSequence;
    if (step.FixSequence == Fix::compete_createroom) Tools::Matchmaking::CreateRoom(step.FocusTargetID);
    if (step.FixSequence == Fix::hide_nextcharacter) Tools::Display::CloseInterfaceZone({Zone::nextCharacter});
    // A specificID that yields no layer leaves the page where it is.
    if (step.FixSequence == Fix::sortlayer)
        if (const auto layer = core::ValueOf<Page::layer>(step.specificID())) TutorialManager::Instant->OnUpdateLayer(*layer);
    if (step.FixSequence == Fix::mission_daily) Tools::Metagame::FixMissions();
    if (step.FixSequence == Fix::character_select) Tools::Metagame::SelectCharacterOnPalette(step.FocusTargetID, step.specificID());
    if (step.FixSequence == Fix::add_itembag) {
        Tools::Metagame::AddItemBag(step.specificID());
        Advance(step);  // the next step saves it
    }
    co_return;
}

}  // namespace

// The routines keep this reference across their waits, so it has to be a row of the table and not
// a temporary copy.
engine::Routine FixSequence(Step step) {
    using Fix = TutorialFixSequence;
    switch (step.FixSequence) {
        case Fix::objective_complete: return AdvanceLater(step);
        case Fix::intro_arena: return OpenArena(step);
        case Fix::intro_startfirstturn:
        case Fix::intro_startturn: return WaitForTurn(step);
        case Fix::intro_move: return Move(step);
        case Fix::intro_confirm: return Confirm(step);
        case Fix::intro_collect:
        case Fix::intro_endaction: return WaitForPlayer(step);
        case Fix::intro_hold: return Hold(step);
        case Fix::intro_idleitem:
        case Fix::intro_useitem:
        case Fix::intro_useability: return Use(step);
        case Fix::intro_selecttarget: return SelectTarget(step);
        case Fix::intro_endturn: return EndTurn(step);
        case Fix::intro_botmove: return BotMove(step);
        case Fix::intro_botaction: return BotAction(step);
        case Fix::intro_breakblock: return BreakBlock(step);
        case Fix::intro_stoptime:
        case Fix::intro_starttime: return StopTime(step);
        case Fix::intro_timer: return RunClock(step);
        case Fix::intro_letaction: return LetAction(step);
        case Fix::intro_letfree: return AdvanceLater(step);  // closing the page resumes the match
        case Fix::autonext: return AutoNext(step);
        case Fix::compete_waitroom:
        case Fix::compete_waitbot:
        case Fix::compete_go: return Room(step);
        case Fix::hide_nextcharacter:
        case Fix::sortlayer:
        case Fix::compete_createroom:
        case Fix::mission_daily:
        case Fix::character_select:
        case Fix::add_itembag: return Menu(step);
        default: return Look(step);
    }
}

}  // namespace TutorialFixSequences
