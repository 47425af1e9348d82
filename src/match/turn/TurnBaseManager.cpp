/*
 * Leads a match on each client from the opening through its turns to the end. The room's turn
 * number and seat come first, and LocalTurnIndex follows them in OnTurn. Within a turn, BackToFlow
 * picks walk, action or ending from the player's marks. OnEndAndNextGameTurn hands the change of
 * turn to PlayerEventManager, and CallbackNextTurn starts Passing, which plays what lies between
 * two turns and then calls OnTurn. Step watches for a client that has fallen behind and lets
 * TakeRoomsTurn catch up. Ends found here go out through SayEnd, and OnEndGame closes the match
 * once.
 */
#include "match/turn/TurnBaseManager.h"

#include <algorithm>
#include <set>

#include "engine/Answer.h"
#include "engine/Guarded.h"
#include "engine/Random.h"
#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/activity/GameActivityTurns.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/bots/BotSystem.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/MatchOutcome.h"
#include "match/counted/MvpTitle.h"
#include "match/counted/RampageManager.h"
#include "match/effects/core/Contexts.h"
#include "match/event/ChooseGround.h"
#include "match/event/EndTurn.h"
#include "match/event/EventGate.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/event/PlayerEventManager.h"
#include "match/event/RanderCallbackCenter.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"
#include "match/player/CharacterObj.h"
#include "match/player/FinishHimSystem.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/relay/Reconnect.h"
#include "match/relay/RoomConnect.h"
#include "match/view/MatchView.h"

namespace {

constexpr float WaitingEnding = 0.5f, WaitingChangeTurnAlertDisplay = 1.5f;
constexpr double patience = 1, patienceAtEnd = 6;  // seconds, until a client catches up from the room's values
constexpr double longestActivity = 30;  // seconds, in case it never reports its end
constexpr std::size_t mostToldEnds = 50;  // more than there are: each winner, and each way to win
constexpr std::string_view pauseTimer = "SetGamePauseTiming";

BattleConsole& Console() { return *MatchView::Get().console; }
BlockManager& Board() { return *BlockAreaSystem::Board(); }

// Only the player whose turn it was gets the large message that it is over.
bool IsToldOfEnd(const PlayingData* ended) { return ended && ended->isSelf() && !GameSetting::setting().isIgnoreTurnAlert; }

bool Is(const PlayingData& player, Affect affect) { return player.buffs() && player.buffs()->IsAffect(affect); }
bool HasNoAction(const PlayingData& player) { return Is(player, Affect::skipAction) || Is(player, Affect::silent); }

struct TeamsAlive {
    std::int32_t count = 0, last = -1;
};
// With a count of 1, `last` is the only team left. With nobody alive it is -1, the same number
// that stands for no winner, so callers can pass it on as it is.
TeamsAlive CountTeams() {
    std::vector<std::int32_t> teams;
    for (const PlayingData* player : PlayingData::Ready())
        if (player->isAlive() && std::ranges::count(teams, player->userTeam()) == 0) teams.push_back(player->userTeam());
    return {std::int32_t(teams.size()), teams.empty() ? -1 : teams.back()};
}

// All of them have lost their last heart.
bool IsFalling(std::int32_t team) {
    // A player can still be alive without a heart left, while its fall isn't finished. A team with
    // nobody alive also gives true, so the caller has to know that someone of the team still
    // counts as living.
    return std::ranges::none_of(PlayingData::Ready(), [team](const PlayingData* p) {
        return p->isAlive() && p->userTeam() == team && p->hasHeartLeft();
    });
}

// They will break with the next turn.
Blocks MarkedBlocks() {
    return BlockAreaSystem::Filter(BlockAreaSystem::GetBlockAvalible(),
                                   [](const BlockObj& b) { return b.BlockStatusData.isReadyToRedZone; });
}

Blocks BlocksOf(const Service::Formula& list) {
    Blocks blocks;
    // The list comes with the event of the turn change and is read later, so entries whose block
    // is missing or can't be opened by then are dropped.
    for (const auto& entry : list.GetFormulas(EventKey::blockID))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt()); block && block->BlockStatusData.isCanSystemOpen())
            blocks.push_back(block);
    return blocks;
}

}  // namespace

void TurnBaseManager::CustomEvent::Clear(std::string_view tag) {
    for (auto* list : {&StartFirstTurn, &StartTurn, &EndTurn, &BeginDig, &EndDig, &BeginDigGround, &EndDigGround, &BeginAction, &EndAction,
                       &BeginWalk, &EndWalk, &GameOver, &ExitGame})
        list->Clear(tag);
}

TurnBaseManager* TurnBaseManager::Get() { return ArenaManager::Instant ? ArenaManager::Instant->turnbase() : nullptr; }
bool TurnBaseManager::isTrunSelf() const { return PlayingData::player && PlayingData::player->isMyTurn(); }
PlayingData* TurnBaseManager::ThisPlayingTurn() const { return PlayingData::OfSeat(PlayingRoom::PlayerTurn.Int()); }

void TurnBaseManager::SetGamePauseTiming(bool isPaused, GamePauseType type, float timeout) {
    isGamePauseTiming = isPaused;
    // Each call removes the running timer first, so the timeout of an older pause can't end a
    // newer one. There is a single game pause: a call with false ends it whatever its type was,
    // and a timeout of 0 or less lets it last until such a call.
    Service::Timmer::StopAndDelete(pauseTimer);
    if (isPaused && timeout > 0)
        Service::Timmer::Wait(timeout, GetNode(), [this, type] { SetGamePauseTiming(false, type, 0); })->ID = pauseTimer;
}
void TurnBaseManager::SetSystemPauseTiming(bool isPaused, GamePauseType type) {
    // One bit for each type. Pauses of types 1 and 3 give binary 1010, and ending type 1 leaves
    // 1000, so the other still holds. Pausing the same type twice is undone by ending it once.
    const std::uint32_t bit = 1u << std::uint32_t(type);
    systemPauses = isPaused ? systemPauses | bit : systemPauses & ~bit;
}
// A lesson stops the clock, not the way to the next turn.
bool TurnBaseManager::IsPassageHeld() const {
    return isGamePauseTiming || (systemPauses & ~(1u << std::uint32_t(GamePauseType::Tutorial)));
}

// ---- the match begins

void TurnBaseManager::OnStartGameTurn() {
    isReady = true;
    isGameOver = false;
    // Ends of a former match have to go before the opening runs, since isGameOverChecker and
    // AskForEndAgain would weigh them against the new board.
    toldEnds.clear();
    saidEnd.reset();
    result.reset();
    isGamePauseTiming = false;
    systemPauses = 0;
    opening = Run(Opening());
}

engine::Routine TurnBaseManager::Opening() {
    auto event = EventOrder::Keep();  // faster clients may already begin
    // BegunTurn reads as -1 until a turn has begun, so 0 already means late. A late client skips
    // both pauses and doesn't wait for the intro to end.
    const bool isLate = PlayingRoom::BegunTurn.Int() >= 0;  // the others have begun
    if (!isLate) co_await engine::Seconds(GameSetting::setting().IsOffline() ? 0.05 : 1);
    if (isLate) ArenaManager::Instant->OnGameReady({});
    else co_await engine::Answer<>([](auto introOver) { ArenaManager::Instant->OnGameReady(introOver); });
    ArenaManager::Instant->GameFirstTurn();
    // Released only after GameFirstTurn, so that what faster clients have sent meanwhile meets an
    // arena that is set up.
    event.reset();
    if (Reconnect::IsBack()) ArenaManager::Instant->TakeRoomsMatch();
    if (!isLate) co_await engine::Seconds(GameSetting::setting().waittingStartFirstTurn);
    customEvent.StartFirstTurn.CallAll();
    // On the host this leads to EndTurn::Begin, on a late client into the turn that the room is
    // in. It can't be left to Step, which does nothing offline.
    if (!HasBegun(0)) TakeRoomsTurn();
}

void TurnBaseManager::OnStopTurn() {
    isReady = false;
    TurnFinish();
}

// ---- the room's turn
//
// Connections break, hosts leave, games hang and begin late. No client keeps count of what it has missed by that: as long as it isn't
// in the room's current turn, and nothing plays that would lead there, it catches up from the room's values alone.

void TurnBaseManager::OnReturn() {
    isReady = true;
    TurnFinish();
    for (const PlayingData* player : PlayingData::Ready()) player->display()->OnEndTurn(false);
    // The patience starts anew with this, so a guest gives those events a full second before Step
    // goes by the room's values.
    inTurnUntil = engine::GameTime();  // events that were sent just before the return are still on their way
}

bool TurnBaseManager::IsInRoomsTurn() const {
    // Equal turn numbers aren't enough: after OnReturn the number may still fit although no
    // display is in its turn, and then the turn has to be taken up again.
    const PlayingData* player = ThisPlayingTurn();
    return isReady && !HasMissedEnd() && LocalTurnIndex == PlayingRoom::TurnRunningNumber.Int() && player && player->display()->IsTurn() &&
           !BotSystem::IsForgotten(*player);
}

void TurnBaseManager::Step() {
    if (GameSetting::setting().IsOffline() || !ArenaManager::isReady || isGameOver) return;
    const double now = engine::GameTime();
    EventOrder::EndOverdue();
    // While something is under way that may lead into the room's turn, or the client is in it, the
    // time is moved along. The patience therefore counts only from the moment when nothing does.
    if (opening || Reconnect::IsAway() || !PlayerEventManager::HasPlayedAll() || IsInRoomsTurn()) return void(inTurnUntil = now);
    const bool isAwaited = PlayingSetting::IsHost() && LocalTurnIndex < PlayingRoom::TurnRunningNumber.Int();
    // A stopped client waits 6 s, even as host, because an end may be on its way. A host that is
    // behind the room's number doesn't wait, since the others need it to begin the turn. Everybody
    // else waits 1 s.
    if (now - inTurnUntil < (!isReady ? patienceAtEnd : isAwaited ? 0 : patience)) return;
    // A try that changes nothing is repeated only after the same patience.
    inTurnUntil = now;
    TakeRoomsTurn();
}

void TurnBaseManager::TakeRoomsTurn() {
    // The end is looked for first, so that a match that is over doesn't start another turn. Unless
    // the end was missed, this also makes a stopped client ready again, without which OnTurn would
    // return at once.
    TakeRoomsEnd();
    if (isGameOver) return;
    const std::int32_t turn = PlayingRoom::TurnRunningNumber.Int();
    // The room's number is set before the turn has begun. With number 4 and BegunTurn 3, the host
    // begins turn 4 and a guest leaves with nothing changed, to look again later.
    if (LocalTurnIndex < turn && PlayingRoom::BegunTurn.Int() != turn) {  // the host begins it
        if (PlayingSetting::IsHost()) EventRenderManager::EndTurn::Begin(turn);
        return;
    }
    PlayingData* player = ThisPlayingTurn();
    if (!player) return;
    // For a turn that was already entered the marks are fetched here. For a newer one OnTurn does
    // it, after raising LocalTurnIndex, with which the marks are compared.
    if (LocalTurnIndex == turn) TakeRoomsSteps(*player);
    // Three degrees of being behind: the whole turn is missing, only the display isn't in its
    // turn, or everything fits but the turn belongs to a forgotten bot.
    if (LocalTurnIndex < turn) OnTurn();
    else if (!player->display()->IsTurn()) player->display()->OnStartTurn(turn);
    else if (BotSystem::IsForgotten(*player)) BotSystem::OnBotAwake(*player);
    player->display()->TakeRoomsClock();
}

// If the connection broke just after a step of the turn, only the room knows that it was taken. If it broke just as the turn began,
// the room still holds the player's own marks of the turn before.
void TurnBaseManager::TakeRoomsSteps(const PlayingData& player) const {
    // The marks are the player's own values, so only the client that drives the player may write
    // them.
    if (!player.isDominate()) return;
    // In turn 5 an ActedTurn of 5 sets the mark and a 4 clears it. With unlimited actions it is
    // cleared in both cases, so that the action step stays open.
    player.stateData->isTakeAction.Set(PlayingRoom::ActedTurn.Int() == LocalTurnIndex && !GameSetting::setting().isUnlimitedActionCount);
    player.stateData->isWalk.Set(PlayingRoom::WalkedTurn.Int() == LocalTurnIndex);
}

// A client that was there all the time has to reach the end by itself.
bool TurnBaseManager::HasMissedEnd() const { return Reconnect::IsBack() && PlayingRoom::Result.IsHave(); }

// The match ended without this client, or stopped here for an end that nobody else may have received.
void TurnBaseManager::TakeRoomsEnd() {
    if (HasMissedEnd()) {
        // A copy, since Formula() hands out a reference into the key's cache, and OnEndGame writes
        // that same key while it still uses the formula.
        const Service::Formula result = PlayingRoom::Result.Formula();
        return OnEndGame(result[EventKey::winner].ValueInt(), true, result);
    }
    isReady = true;
    // Flags are checked before the living are counted, so a flag win that was stopped halfway is
    // said again as a flag win.
    for (const PlayingData* player : PlayingData::Ready())
        if (player->stateData->HasFlagsToWin()) return OnFixGameOver_byFlag(player->userTeam());
    isGameOverChecker();
}

// ---- a turn

void TurnBaseManager::OnTurn() {
    // Passing and TakeRoomsTurn can both arrive here for the same turn; whichever comes second
    // finds the number already reached and changes nothing.
    if (!isReady || LocalTurnIndex >= PlayingRoom::TurnRunningNumber.Int()) return;
    Note = Service::Formula();
    // Raised before the work below, because TakeRoomsSteps compares with it and OnStartTurn
    // receives it.
    LocalTurnIndex = PlayingRoom::TurnRunningNumber.Int();
    // Guarded, so that a failure in the view doesn't keep the turn from starting.
    engine::Guarded(GetNode(), [] {
        MatchView::Get().stage->Refresh();
        Board().UnaroundAll();
    });
    for (PlayingData* player : PlayingData::Ready()) {
        // Every display leaves its turn before one enters it further down, so two players are
        // never in their turn together.
        player->display()->OnEndTurn(false);
        player->display()->OnUpdateStatus();
    }
    if (isGameOverChecker()) return;
    PlayingData* player = ThisPlayingTurn();
    if (!player || !player->display()) return;
    if (player->isDominate()) {
        player->stateData->CountOfTurnRound.Add(1);
        player->stateData->isDigGround.Set(false);
        // In a fresh turn ActedTurn and WalkedTurn still name older turns, so this clears both
        // marks. After a reconnect within the turn it restores the steps that were already taken.
        TakeRoomsSteps(*player);
    }
    engine::Guarded(GetNode(), [&] { RampageManager::OnNewTurnRampagePoint(*player); });
    player->display()->OnStartTurn(LocalTurnIndex);
    if (player->isSelf()) customEvent.StartTurn.CallAll();
}

void TurnBaseManager::TurnAwake() {
    IsTurnAwake = true;
    Console().StartTurn();
    m_state = TurnState::None;
    // Awaking and Ending share this one handle. Stopping the former routine keeps two of them from
    // leading the steps at once.
    engine::Stop(stepping);
    stepping = Run(Awaking());
}
engine::Routine TurnBaseManager::Awaking() {
    co_await engine::FrameEnd();  // the blocks are marked from the first picture on
    // Asked after the frame, because the turn may have been stopped or a choice opened in the
    // meantime.
    if (isReady && IsAutoContinue && !Console().IsChoosing()) BackToFlow();
}

void TurnBaseManager::BackToFlow() {
    PlayingData* player = ThisPlayingTurn();
    // Steps are led only on the client of the player whose turn it is, and only while its display
    // is in the turn; other calls have no effect.
    if (!player || !player->isSelf() || !isReady || !player->display()->IsTurn()) return;
    Console().CloseQuestions(true);
    // The step follows from the stored marks alone: not walked leads to the walk, walked but not
    // acted to the action, both to the ending. That is why it can be called again after each step,
    // and after a reconnect.
    if (!player->stateData->isWalk.Flag()) OnWalk();
    else if (!player->stateData->isTakeAction.Flag()) OnTakeAction();
    else if (IsTurnAwake && IsAutoContinue) OnEndingTurn();
}

void TurnBaseManager::OnWalk() {
    SetGamePauseTiming(false, GamePauseType::Walk, 0);
    if (isGameOverChecker()) return;
    m_state = TurnState::Walk;
    Console().ActionBase(TurnState::Walk);
    customEvent.BeginWalk.CallAll();
    // A listener of BeginWalk may have moved the turn on, so the state is asked again before the
    // board offers the walk.
    if (m_state == TurnState::Walk && ThisPlayingTurn()) Board().StartWalk(*ThisPlayingTurn());
}

void TurnBaseManager::OnHeld() {
    const PlayingData* player = ThisPlayingTurn();
    if (!player || !player->isSelf() || !player->isAlive() || !HasNoAction(*player)) return;
    // In the walk step only skipAction matters, since a silenced player may still walk. In the
    // action step either affect does. A player who is already walking, or whose action is playing,
    // isn't interrupted.
    const bool isChoosing = (m_state == TurnState::Walk && Is(*player, Affect::skipAction) && !player->stateData->isWalk.Flag() &&
                             !player->character()->IsWalking()) ||
                            (m_state == TurnState::TakeAction && !player->stateData->isTakeAction.Flag());
    if (isChoosing && !EventRenderManager::TakeAction::IsPlaying()) BackToFlow();
}

// A stunned or silenced player has no action: the step ends as it begins.
void TurnBaseManager::OnTakeAction() {
    if (isGameOverChecker()) return;
    m_state = TurnState::TakeAction;
    const PlayingData& player = *ThisPlayingTurn();
    if (Is(player, Affect::silent)) Console().OpenNotice({.type = NotifType::Silenced, .seconds = 3});
    // The mark is forced even with unlimited actions. Without it BackToFlow would choose this step
    // again, and the two methods would call each other without end.
    if (HasNoAction(player)) return CallbackTakeActionFinish(true);
    Console().ActionBase(TurnState::TakeAction);
    customEvent.BeginAction.CallAll();
}

void TurnBaseManager::OnEndingTurn() {
    Console().ActionBase(TurnState::None);
    engine::Stop(stepping);
    // Kept in `stepping`, so that TurnFinish can still stop the ending during its half second.
    stepping = Run(Ending());
}
engine::Routine TurnBaseManager::Ending() {
    co_await engine::Seconds(WaitingEnding);
    if (PlayingData::player && PlayingData::player->display()) PlayingData::player->display()->OnTimeOut(false);
}

void TurnBaseManager::OnFinishOnTakeAction(ActionData& action, BlockObj* target) {
    // Without a target nothing has been used and no mark is set, so BackToFlow offers the same
    // step again.
    if (!target) return BackToFlow();
    PlayingData* player = ThisPlayingTurn();
    if (!player || !player->isSelf()) return;
    Console().UseAction(
        *player, action,
        engine::Bound(this, [this, player = engine::Ref<PlayingData>(player), &action, target = engine::Ref<BlockObj>(target)] {
            // The answer may come after a choice of the player, and by then the player or the
            // block can be gone or the turn over. `action` is captured as a plain reference and
            // has to outlive the question.
            if (!player || !target || !player->isMyTurn() || !isReady) return;
            if (action.ActionEffect == ActionEffect::Trap) MatchEvent::Save("usetrap");
            else if (action.isDefine(DefineType::shottarget)) MatchEvent::Save("shottarget");
            EventRenderManager::TakeAction::Call(*player, action, *target);
        }));
}

void TurnBaseManager::CallbackTakeActionFinish(bool isForced) {
    PlayingData* player = ThisPlayingTurn();
    if (player && player->isSelf()) {
        // With unlimited actions the mark stays off unless it is forced, and BackToFlow then opens
        // the action step once more.
        if (isForced || !GameSetting::setting().isUnlimitedActionCount) player->stateData->isTakeAction.Set(true);
        if (IsAutoContinue) BackToFlow();
    }
    customEvent.EndAction.CallAll();
}

void TurnBaseManager::OnFinishWalk(BlockObj* block, WalkType walk, PlayingData& player) {
    Console().Refresh();
    EventRenderManager::Walk::Call(player, block, walk);
}
void TurnBaseManager::CallbackWalking() {
    if (IsAutoContinue) BackToFlow();
    Console().Refresh();
    customEvent.EndWalk.CallAll();
}

void TurnBaseManager::TurnFinish() {
    // OnReturn, OnStopTurn and BetweenTurns all come here, so it has to bear being called twice.
    // The state is reset outside of the guarded part and holds even if the view fails.
    IsTurnAwake = false;
    m_state = TurnState::None;
    engine::Stop(stepping);
    engine::Guarded(GetNode(), [] {
        Console().EndTurn();
        if (BlockAreaSystem::Board()) Board().ClearEndTurn();
    });
}

// ---- from one turn to the next

bool TurnBaseManager::IsTimeOfAutoBakeBlock() const {
    const PlayModeData* mode = PlayModeData::CurrentPlayModeData();
    // The setting counts rounds of a full table: with a MaxPlayer of 4 and a duration of 3, it
    // starts at turn number 12, however many still play.
    return PlayingRoom::TurnRunningNumber.Int() >= mode->MaxPlayer * mode->TurnDurationOfAutoBakeBlock;
}

std::int32_t TurnBaseManager::NextSeat() const {
    const std::int32_t seats = PlayingSetting::playingCount(), from = PlayingRoom::PlayerTurn.Int();
    std::int32_t next = from;
    // Goes round the table past empty seats and the dead: with 4 seats, from 2, and seat 3 dead,
    // it gives 0. After a full round without success it stops at the seat it came from, which
    // tells the caller that nobody else is alive. There has to be at least one seat.
    do next = (next + 1) % seats;
    while (next != from && !(PlayingData::OfSeat(next) && PlayingData::OfSeat(next)->isAlive()));
    return next;
}

void TurnBaseManager::OnEndAndNextGameTurn(PlayingData& ended, std::int32_t turnNumber, Service::Formula formula) {
    if (!isReady || isGameOverChecker()) return;
    const std::int32_t next = NextSeat();
    if (next == PlayingRoom::PlayerTurn.Int()) return;  // no other player is alive: when this one falls, the match ends
    formula.AddFormula(EventKey::playerEnd, ended.userSeat());
    formula.AddFormula(EventKey::playerStart, next);
    // Only the event carries the new number. The room's seat and number change in TakeTurnFacts,
    // so here PlayerTurn still names the player who ends.
    PlayerEventManager::OnEndTurn(PlayingData::OfSeat(next), formula, turnNumber + 1);
    customEvent.EndTurn.CallAll(formula);
}

// Every client takes over whose turn it is from the same event.
void TurnBaseManager::TakeTurnFacts(const Service::Formula& formula, std::int32_t number) {
    PlayingRoom::PlayerTurn.Set(formula[EventKey::playerStart].ValueInt());
    // NextSeat searches from PlayerTurn, so the announced seat has to be set before this. The gate
    // below then gets the corrected seat, not the one from the event.
    if (!ThisPlayingTurn()) PlayingRoom::PlayerTurn.Set(NextSeat());  // the first seat begins, but its player left before the match
    PlayingRoom::TurnRunningNumber.Set(number);
    EventGate::OnTurn(number, PlayingRoom::PlayerTurn.Int());
}

void TurnBaseManager::CalculateNextTurn(Service::Formula formula, std::int32_t) {
    GameActivityTurns::OnSendGameActivity(formula[EventKey::turnRunningIndex].ValueInt(), formula);
    if (!IsAutoOpenBlock || BlockAreaSystem::IsMinimunBreakBlock()) return;
    // The + 1 lets MaxBreakBlock itself be drawn: a setting of 3 asks for 1, 2 or 3 blocks.
    const std::int32_t count = engine::RandomWhole(1, PlayModeData::CurrentPlayModeData()->MaxBreakBlock + 1);
    Service::Formula blocks;
    for (const BlockObj* block : BlockAreaSystem::GetRandomBorderSystemBrakeBlockRange(count))
        blocks.AddFormula(EventKey::blockID, block->ID);
    formula.AddFormula(EventKey::brakeblock, blocks);
}

void TurnBaseManager::CallbackNextTurn(const Service::Formula& formula, std::int32_t number) {
    if (LocalTurnIndex < 0) MatchView::Get().stage->Stop();  // if the intro still plays here, it ends: the others have gone on
    // A stopped client starts no passage. If the match goes on, Step brings it back by way of
    // TakeRoomsTurn.
    if (!isReady) return;
    passing = Run(Passing(formula, number));
}

engine::Routine TurnBaseManager::Passing(Service::Formula formula, std::int32_t number) {
    // Held until OnTurn has run, so that events of the new turn don't play into the passage.
    auto event = EventOrder::Keep();
    // An event without playerEnd gives null, which the steps of the passage accept as a turn that
    // nobody has ended.
    PlayingData* ended = formula[EventKey::playerEnd].isHave ? PlayingData::OfSeat(formula[EventKey::playerEnd].ValueInt()) : nullptr;
    co_await engine::FrameEnd();
    try {
        co_await BetweenTurns(ended, formula, number);
    } catch (...) {  // the next turn comes all the same
        engine::LogThrown(GetNode());
    }
    while (IsPassageHeld()) co_await engine::Seconds(0.1);
    const PlayingData* starting = ThisPlayingTurn();
    const bool isBotNext = starting && starting->isBot();
    if (number == PlayingRoom::TurnRunningNumber.Int()) OnTurn();  // else it is over already, and the next passage is on its way
    // Released before BreakBoard, whose pauses of up to 2.5 s would otherwise hold up the events
    // of the new turn.
    event.reset();
    co_await BreakBoard(formula, isBotNext);
}

// Plays a fixed order: the old turn closes, its end takes effect, the event's results are applied,
// activities run, and the new turn's start takes effect. Each part waits for the one before,
// because it builds on the state that one leaves.
engine::Routine TurnBaseManager::BetweenTurns(PlayingData* ended, Service::Formula formula, std::int32_t number) {
    TurnFinish();
    PlayingData* next = PlayingData::OfSeat(formula[EventKey::playerStart].ValueInt());
    if (next && next->display()) next->display()->ShowAsNext();
    if (IsToldOfEnd(ended)) co_await engine::Seconds(WaitingChangeTurnAlertDisplay);
    co_await EndOfTurn(ended, formula);
    EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, formula, number);
    co_await PlayActivities(formula, number);
    // The seat is looked up again, since `next` was fetched before the waits and may be out of
    // date.
    StartOfTurn(PlayingData::OfSeat(formula[EventKey::playerStart].ValueInt()), formula);

    // These marks come from an earlier passage. The blocks are locked here, before the new turn
    // starts, and BreakBoard opens them once it has begun.
    for (BlockObj* block : MarkedBlocks()) {
        block->look->RedAlert({}, 2.5f);
        block->OnLockBlock();
    }
    co_await engine::Seconds(0.1);
    if (ended) Board().ClearHintAll(*ended);
}

// What lies on the blocks is told first, and may take its time; then the player's buffs.
engine::Routine TurnBaseManager::EndOfTurn(PlayingData* ended, Service::Formula formula) {
    float longest = 0;
    for (BlockObj* block : BlockAreaSystem::GetBlockAvalible()) {
        Core::CoreEnvironment::Endturn e(block);
        e.playing = ended;
        e.formula = formula;
        e.CallEvent(Core::Call::caster);
        // The effects of all blocks start together, so only the longest is waited for: 0.5, 2 and
        // 1 s make 2 s, not 3.5.
        longest = std::max(longest, e.waitting);
    }
    co_await engine::Seconds(longest);
    // Asked after the wait, in which the player may have dropped out; then the buffs have nobody
    // to act on.
    if (!ended || !ended->isReady()) co_return;
    Core::CoreBuff::Endturn e(ended);
    e.formula = formula;
    e.CallEvent(Core::Call::caster);
}

engine::Routine TurnBaseManager::PlayActivities(Service::Formula formula, std::int32_t number) {
    const auto isPlayed = std::make_shared<bool>(false);  // outlives a passage that is broken off
    const Service::FormulaData& run = formula[EventKey::GameActivity::gameActivity_run];
    const GameActivityData* coming =
        run.isHave ? GameActivityData::GetActionData(run.SubFormula()[EventKey::Header::gameActivity].Text) : nullptr;
    if (coming) Console().ShowActivity(*coming);
    // Holds its own copy of the formula, because an activity may call it after this routine has
    // ended.
    const auto render = [formula, number] {
        const Service::FormulaData& results = formula[EventKey::GameActivity::gameActivity_run];
        if (results.isHave) EventRenderManager::RanderCallbackCenter::CallBack(TurnState::None, nullptr, results.SubFormula(), number);
    };
    GameActivityTurns::OnStartActiveGameActivity(formula, formula[EventKey::turnRunningIndex].ValueInt(), render,
                                                 [isPlayed] { *isPlayed = true; });
    // Looks once a frame for the report of the end. An activity that reports at once costs no
    // frame, and one that stays silent is given up after 30 s, so the turn comes all the same.
    for (const double latest = engine::GameTime() + longestActivity; !*isPlayed && engine::GameTime() < latest;)
        co_await engine::NextFrame();
    if (PlayingData* next = ThisPlayingTurn(); coming && next) Console().ShowTurnOf(*next);
}

void TurnBaseManager::StartOfTurn(PlayingData* starting, const Service::Formula& formula) {
    // Two full rounds: every block has calculated before the first one enters the caster phase.
    // The buffs of the starting player follow in the same order, after all blocks.
    for (const Core::Call phase : {Core::Call::calculate, Core::Call::caster})
        for (BlockObj* block : BlockAreaSystem::GetBlockAvalible()) {
            Core::CoreEnvironment::Startturn e(block);
            e.playing = starting;
            e.formula = formula;
            e.CallEvent(phase);
        }
    if (!starting || !starting->isReady()) return;
    Core::CoreBuff::Startturn e(starting);
    e.formula = formula;
    e.CallEvent(Core::Call::calculate);
    e.CallEvent(Core::Call::caster);
}

// Marked blocks fall a little after the new turn has begun, and others are marked.
engine::Routine TurnBaseManager::BreakBoard(Service::Formula formula, bool isBotNext) {
    // Collected before new marks are made below, so a block that is marked now stays until the
    // next passage and players have a turn to leave it.
    const Blocks breaking = MarkedBlocks();
    if (!breaking.empty()) {
        co_await engine::Seconds(isBotNext ? 0.25 : 2.5);
        const Service::Formula bySystem(EventKey::system_call, true);
        // Asked after the wait, during which the host may have changed or the match stopped. Only
        // the host opens blocks, so it doesn't happen once for each client.
        if (PlayingSetting::IsHost() && IsAutoOpenBlock && isReady)
            EventRenderManager::ChooseGround::NpcOpenBlock(BlockAreaSystem::Filter_IgnoreRedZone(breaking), nullptr, bySystem, true);
    }
    // Blocks listed in the event are ignored until the time for breaking has come.
    const Blocks marked =
        IsTimeOfAutoBakeBlock() && formula[EventKey::brakeblock].isHave ? BlocksOf(formula[EventKey::brakeblock].SubFormula()) : Blocks();
    if (!marked.empty()) {
        co_await engine::Seconds(0.25);
        if (PlayingSetting::IsHost() && IsAutoOpenBlock && isReady) EventRenderManager::ChooseGround::NpcReadyToBrakelock(marked);
    }
    customEvent.EndDig.CallAll(formula);
}

// ---- the end

// If the connection breaks now, this end still counts after the return, whoever has fallen since.
void TurnBaseManager::SayEnd(std::int32_t winner, const std::string& caseOfWin) {
    // Noted before the event is handed on, so that isGameOverChecker can say the same end again
    // for as long as IsEnd holds.
    saidEnd = End{winner, Service::Formula(EventKey::case_of_win, caseOfWin)};
    PlayerEventManager::OnGameOver(winner, caseOfWin);
}

bool TurnBaseManager::isGameOverChecker() {
    if (isGameOver) return true;
    if (HasMissedEnd()) return false;  // `TakeRoomsEnd` will take it over
    if (saidEnd && IsEnd(*saidEnd)) {
        // The text is copied because SayEnd replaces `saidEnd`, the very object it is taken from.
        SayEnd(saidEnd->winner, std::string(saidEnd->formula[EventKey::case_of_win].Text));
        // SayEnd doesn't set this itself; OnEndGame does. The answer stays false until the end has
        // been played on this client.
        return isGameOver;
    }
    const TeamsAlive teams = CountTeams();
    // The last team has no heart left but hasn't finished falling. Waiting here lets the count
    // drop to 0, and the next check then says an end with the winner -1.
    if (teams.count == 1 && IsFalling(teams.last)) return false;  // nobody wins then
    if (teams.count < 2) SayEnd(teams.last, "kill");
    else if (BlockAreaSystem::IsMinimunBreakBlock() && !BlockAreaSystem::IsHaveBlockGrouping()) OnFixGameOver_byBlockOut();
    return isGameOver;
}

bool TurnBaseManager::OnFixGameOver_byDead(PlayingData& dead) {
    PlayingRoom::LastSeatOfDead.Set(dead.userSeat());
    if (!isGameOverChecker()) return false;
    OnStopTurn();
    for (PlayingData* player : PlayingData::Ready()) player->display()->OnEndTurn(false);
    return true;
}
void TurnBaseManager::OnFixGameOver_byFlag(std::int32_t winner) {
    if (isGameOver) return;  // it ended otherwise while the flag was on its way
    // The turn stops before the end is said, so no further step is taken while the event is on its
    // way. If it never arrives, Step takes the match up again after 6 s.
    OnStopTurn();
    SayEnd(winner, "flag");
}
// Players who fall with the last blocks have lost: their fall ends the match and decides who has won.
void TurnBaseManager::OnFixGameOver_byBlockOut() {
    if (isGameOver) return;
    std::set<std::int32_t> standing;
    for (const PlayingData* player : PlayingData::Ready())
        if (player->isAlive() && player->hasHeartLeft()) standing.insert(player->userTeam());
    // Two or more teams still standing on a broken board end without a winner. With one or none
    // nothing is said here, as the falls that are under way decide it.
    if (standing.size() > 1) SayEnd(-1, "outofblock");
}
bool TurnBaseManager::IsEnd(const End& e) const {
    // Weighs an end against this client's own board, by the reason given. Flag ends need a player
    // of the winning team with enough flags, and any reason without a case of its own is judged by
    // the teams alive.
    const std::string_view why = e.formula[EventKey::case_of_win].Text;
    if (why == "flag")
        return std::ranges::any_of(PlayingData::Ready(), [&](const PlayingData* p) {
            return p->userTeam() == e.winner && p->stateData->HasFlagsToWin();
        });
    if (why == "outofblock")
        return e.winner == -1 && (BlockAreaSystem::GetBlockCanOpen().empty() ||
                                  (BlockAreaSystem::IsMinimunBreakBlock() && !BlockAreaSystem::IsHaveBlockGrouping()));
    const TeamsAlive teams = CountTeams();
    // With one team left the winner has to be that team; with none left it has to be -1.
    return teams.count < 2 && teams.last == e.winner;
}
bool TurnBaseManager::OnToldGameOver(std::int32_t winner, const Service::Formula& formula, bool isCertain) {
    const End told{winner, formula};
    if (isGameOver) return true;
    const bool isBelieved = isCertain && CountTeams().count > 0;  // if the last players have fallen meanwhile, every client has seen it
    if (!isBelieved && !IsEnd(told)) {
        // The event may be ahead of this client's board, so it is kept for AskForEndAgain. Ends
        // with the same winner and reason are stored once, and the limit keeps the list from
        // growing without bound.
        const bool isKnown = std::ranges::any_of(toldEnds, [&](const End& e) {
            return e.winner == winner && e.formula[EventKey::case_of_win].Text == formula[EventKey::case_of_win].Text;
        });
        if (!isKnown && toldEnds.size() < mostToldEnds) toldEnds.push_back(told);
        return false;
    }
    OnEndGame(winner, true, formula);
    return true;
}
void TurnBaseManager::AskForEndAgain() {
    const auto come = std::ranges::find_if(toldEnds, [this](const End& e) { return IsEnd(e); });
    // Passes a copy, so the formula doesn't hang on the list while the match closes.
    if (!isGameOver && come != toldEnds.end()) OnEndGame(come->winner, true, Service::Formula(come->formula));
}

// With false no result is stored, so TellRoomsEnd writes nothing, the room stays in GamePlaying,
// and EndOfMatch leaves a match that goes on for the others.
void TurnBaseManager::OnFixGameOver_bySelfExit() { OnEndGame(-1, false, {}); }

void TurnBaseManager::OnEndGame(std::int32_t winner, bool isEnding, const Service::Formula& formula) {
    if (isGameOver) return;
    // Set before everything else, so that an end reported again by one of the calls below returns
    // at once.
    isGameOver = true;
    if (isEnding) result = formula;
    TellRoomsEnd();
    OnStopTurn();
    // The routine takes the reason as its own string, because it runs on after the caller's
    // formula may be gone.
    Run(EndOfMatch(winner, formula[EventKey::case_of_win].Text));
}

void TurnBaseManager::TellRoomsEnd() {
    if (!result) return;
    PlayingRoom::Result.Set(*result);
    PlayingRoom::SetRoomState(RoomPlayingState::GameOver);
}

engine::Routine TurnBaseManager::EndOfMatch(std::int32_t winner, std::string caseOfWin) {
    customEvent.GameOver.CallAll();
    co_await engine::FrameEnd();
    engine::Guarded(GetNode(), [] {  // the player's results count, even if this fails
        ArenaManager::Instant->Stop();
        Console().Close();
    });
    if (FinishHimSystem::ForceDeadShotQueue()) co_await engine::Seconds(2);
    SettleResults(winner);
    MatchOutcome::Book();  // now, since the player may leave before the last pages come
    // After a real end TellRoomsEnd has already set GameOver, so GamePlaying here means that this
    // player went early.
    if (PlayingRoom::RoomState() == RoomPlayingState::GamePlaying) RoomConnect::LeaveRunningMatch();  // the others play on
    if (caseOfWin == "outofblock") {
        engine::Guarded(GetNode(), [] {
            Console().OpenNotice({.type = NotifType::OutOfBlock, .seconds = 6});
            MatchView::Get().stage->PlaySound("sfx_whistle");
        });
        co_await engine::Seconds(2.5);
    }
    // An early leaver sees the last page after 0.4 s. An end by "outofblock" waits 2.5 s for its
    // notice and another 2.5 s here.
    co_await engine::Seconds(PlayingRoom::RoomState() == RoomPlayingState::GamePlaying ? 0.4 : 2.5);
    Console().OpenGameOver(winner);
}

// Also for bots, which have no client of their own.
void TurnBaseManager::SettleResults(std::int32_t winner) {
    const PlayingData* me = PlayingData::player.get();
    if (!me || !me->stateData) return;
    const bool isOver = PlayingRoom::RoomState() == RoomPlayingState::GameOver;
    for (PlayingData* player : PlayingData::Ready())
        if (player->isSelf() ? isOver || player->localdata.isDead : isOver && player->isBot())
            RampageManager::CalculateEndGame(*player, player->userTeam() == winner);
    // Comes last, after the loop has worked out the results of this match.
    MvpTitle::WriteTitles();
}
