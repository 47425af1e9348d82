/*
 * Runs one player's part of a match on this client. `OnStartTurn` sets the clock, `Step` counts it
 * down, and the end goes through `OnTimeOut` and `OnEndTurn` to `NextTurn`, which sends the event
 * that hands the turn on. Records of hits, heals and flags change `stateData`, the state shared
 * with the room, and then the card in `look`. A player without hearts is first queued in
 * `FinishHimSystem`; `OnDead` declares the death and ends a turn that was still running.
 * `localdata` holds what this client has already shown, and `OnReconnect` brings it back in line
 * with the shared state.
 */
#include "match/player/PlayerDisplayObj.h"

#include <algorithm>

#include "engine/Guarded.h"
#include "engine/Time.h"
#include "foundation/time/Timmer.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/ArenaManager.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/bots/BotSystem.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/MatchOutcome.h"
#include "match/counted/RampageManager.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EndTurn.h"
#include "match/event/EventKey.h"
#include "match/player/CharacterObj.h"
#include "match/player/FinishHimSystem.h"
#include "match/player/PlayingData.h"
#include "match/turn/TurnBaseManager.h"
#include "match/view/MatchView.h"

namespace {

BattleConsole& Console() { return *MatchView::Get().console; }

constexpr float afkShare = 0.75f;  // of the turn's time without an action: then the player may be away

}  // namespace

void PlayerDisplayObj::Init() {
    for (PlayingData* player : PlayingData::Ready()) {
        player->stateData->ResetState();
        if (player->isSelf()) player->stateData->EnergyCharge.Set(0);  // nobody else may write it
        ArenaManager::Instant->GetNode()->Add<PlayerDisplayObj>()->Open(*player);
    }
}
// The order counts: `playing()` needs the player pointer, and `OnUpdateStatus` at the end uses
// both the buffs and the card.
void PlayerDisplayObj::Open(PlayingData& player) {
    m_playerdata = &player;
    player.localdata.display = this;
    m_PlayerBuff = std::make_unique<::PlayerBuff>(player);
    look = MatchView::Get().makeCard(player);
    OnUpdateStatus();
}
// Null for a seat without a player, and also for a player whose card has not been opened yet.
PlayerDisplayObj* PlayerDisplayObj::OfSeat(std::int32_t seat) {
    const PlayingData* player = PlayingData::OfSeat(seat);
    return player ? player->display() : nullptr;
}

bool PlayerDisplayObj::HeroIsCan(IsCan what, std::int32_t value) {
    const auto is = [this](Affect a) { return m_PlayerBuff->IsAffect(a); };
    switch (what) {
        case IsCan::isCanHpDispose: return !is(Affect::blockdmg) && !is(Affect::outworld);
        // The comparison is strict: with 3 charges a value of 2 passes and 3 does not. The default
        // of 0 asks whether there is any charge at all.
        case IsCan::isCanEnergyDispose: return playing().stateData->EnergyCharge.Int() > value;
        case IsCan::isCanMove: return !is(Affect::skipWalk) && !is(Affect::stun) && !is(Affect::unmove);
    }
    return true;
}

void PlayerDisplayObj::OnUpdateStatus() {
    // Buffs come first, so that the card and console are drawn without those that have just run
    // out.
    m_PlayerBuff->OnUpdate();
    engine::Guarded(GetNode(), [this] {
        look->Refresh();
        if (playing().isSelf()) Console().Refresh();
    });
}

// ---- the turn

void PlayerDisplayObj::ShowAsNext() {
    // All cards are cleared before this one is marked. Nothing but the display changes here; the
    // clock and `isTurn` wait for `OnStartTurn`.
    for (const PlayingData* each : PlayingData::Ready()) each->display()->look->EndTurn();
    look->StartTurn();
    Console().ShowTurnOf(playing());
}

void PlayerDisplayObj::OnStartTurn(std::int32_t turnNumber) {
    m_TurnNumber = turnNumber;
    displayActive = this;
    isTurn = true;  // first of all: the clock runs, and ends the turn, whatever fails here
    timeRuning = FullTime();
    timeAfk = 0;
    // Clearing `isClockNoted` makes the host write down the start of this turn in its next `Step`.
    isCheckAfk = isClockNoted = false;
    Console().ShowTurnOf(playing());
    MatchView::Get().stage->StopCombat();
    if (playing().isSelf()) TurnBaseManager::Get()->TurnAwake();
    OnUpdateStatus();
    look->StartTurn();
    if (playing().isBot()) BotSystem::OnBotAwake(playing());
    if (playing().character()) playing().character()->OnActive(true);
    // A dead player's turn ends at once. This comes last so that `OnEndTurn` can undo what was
    // started above, such as the active figure and the marked card.
    if (!playing().isAlive()) OnTimeOut(false);
}

void PlayerDisplayObj::Step() {
    const TurnBaseManager* turn = TurnBaseManager::Get();
    if (!isTurn || !turn) return;
    // Paused time counts neither for the turn nor for being away. Forgetting the note makes the
    // host write a new start afterwards; the old one would count the pause as time used.
    if (turn->IsPauseTiming()) return void(isClockNoted = false);
    // Notes the clock when this client is host and has not done so: at the start, after a pause,
    // or when it becomes host in mid-turn. When it stops being host the values differ too, but
    // `NoteClock` then returns without writing.
    if (const bool isHost = PlayingSetting::IsHost(); std::exchange(isClockNoted, isHost) != isHost) NoteClock();
    // Tested before the subtraction, so the card shows 0 for one step before the turn ends.
    if (timeRuning <= 0) return OnTimeOut(true);
    timeRuning -= float(engine::GameStep());
    look->SetTime(std::max(timeRuning, 0.f), TurnTime());
    if (isCheckAfk) return;
    timeAfk += float(engine::GameStep());
    // With a turn of 40 seconds the check comes after 30. It is made once a turn, and a player who
    // has acted by then is not marked.
    if (timeAfk < TurnTime() * afkShare) return;
    isCheckAfk = true;
    if (!playing().stateData->isTakeAction.Flag()) look->SetAfk(true);
}

float PlayerDisplayObj::TurnTime() const { return float(PlayModeData::CurrentPlayModeData()->TurnDuration()); }
// The extra share applies to everybody else's clock. With a share of 0.25, a turn of 40 seconds
// lasts 40 for the player and 50 on the other clients.
float PlayerDisplayObj::FullTime() const {
    return TurnTime() * (playing().isSelf() ? 1 : 1 + GameConfigData::timimg.timeout_add_percent_another_turnplaying);
}

// For clients that come back in this turn.
void PlayerDisplayObj::NoteClock() const {
    if (!RoomKey::line || !PlayingSetting::IsHost()) return;
    PlayingRoom::BegunTurn.Set(m_TurnNumber);
    // Stores a start time instead of the time left, because each client has its own full length. A
    // host with 38 of 50 seconds left has used 12, so at room time 1000 it writes 988.
    PlayingRoom::TurnBegan.Set(RoomKey::line->Time() - std::int64_t(FullTime() - timeRuning));
}
void PlayerDisplayObj::TakeRoomsClock() {
    // A note about another turn says nothing about this one, so the local clock keeps running as
    // it is.
    if (!isTurn || !RoomKey::line || PlayingRoom::BegunTurn.Int() != m_TurnNumber) return;
    // With a start at 988 and room time 1005, 17 seconds are gone, and a clock of 40 continues at
    // 23. The upper limit covers a start that lies ahead of the room time read here. A result
    // below zero ends the turn in the next `Step`.
    timeRuning = std::min(FullTime() - float(RoomKey::line->Time() - PlayingRoom::TurnBegan.Long()), FullTime());
}

bool PlayerDisplayObj::isTimeOver() const {
    constexpr float tolerance = 1;
    const bool isEnded = !isTurn && m_TurnNumber == PlayingRoom::TurnRunningNumber.Int();  // here, and the others never received it
    // Takes the extra time off again to judge the player's own clock from another client. With 40
    // seconds and a share of 0.25, this clock starts at 50 and the answer turns true at 11, when
    // the player has about 1 second left.
    return isEnded || timeRuning <= TurnTime() * GameConfigData::timimg.timeout_add_percent_another_turnplaying + tolerance;
}

void PlayerDisplayObj::AfkEsc() {
    // Counts as checked, so `Step` won't mark the player again before the next turn resets it.
    isCheckAfk = true;
    look->SetAfk(false);
}

void PlayerDisplayObj::OnTimeOut(bool isOutofTime) {
    const PlayingState& state = *playing().stateData;
    // The notice is for the local player who ran out of time without having both acted and walked.
    // Turns cut short by death pass false and end without it.
    if (isOutofTime && playing().isSelf() && !(state.isTakeAction.Flag() && state.isWalk.Flag())) Console().TimedOut();
    OnEndTurn(true);
}

void PlayerDisplayObj::OnEndTurn(bool isCall) {
    // Remembers whether the turn was running here. `OnDead` also comes through here for players
    // who are not in turn; for them the card is reset, but combat and bot are left alone.
    const bool isMine = isTurn;
    isTurn = false;  // before anything is sent: the next turn may begin inside that call
    engine::Guarded(GetNode(), [&] {
        if (playing().character()) playing().character()->OnActive(false);
        look->EndTurn();
        if (!isMine) return;
        MatchView::Get().stage->StopCombat();
        if (playing().isBot()) BotSystem::OnBotFinish(TurnState::End, playing());
    });
    // Asks the match whose turn it is, not the local flag, which is already false. A turn that has
    // ended here but not for the room can therefore be handed on by a second call.
    if (isCall && playing().isMyTurn()) NextTurn();
}

void PlayerDisplayObj::NextTurn() {
    // A living local player who hasn't walked is moved automatically before the turn is given up.
    // Other clients leave that walk to the player's own.
    if (playing().isAlive() && playing().isSelf() && !playing().stateData->isWalk.Flag())
        if (BlockManager* board = BlockAreaSystem::Board())
            engine::Guarded(GetNode(), [&] { board->StartWalk(playing(), WalkType::automove); });
    // The number says which turn is being ended.
    EventRenderManager::EndTurn::Call(playing(), m_TurnNumber);
}

// ---- what events do

// A player with no heart left is out, though their last blow may still be playing here.
void PlayerDisplayObj::OnHitDisplay(const Service::Formula::Entry& record) {
    if (playing().localdata.isDead || !playing().hasHeartLeft()) return;
    if (record->isHaveArg(EventKey::damage)) TakeDamage(record);
    // The shield effect is display only and needs a block to be drawn on. Hearts are not touched
    // here.
    if (record->GetArg(EventKey::HitEffect::effectID).String() == EventKey::HitEffect::damageshield && playing().block()) {
        MatchView::Get().stage->DrawEffect("Eff_damageShield", *playing().block(), 5);
        MatchView::Get().stage->PlaySound("sfx_armorDis");
    }
    if (record->isHaveArg(EventKey::heal)) TakeHeal(record);
}

void PlayerDisplayObj::TakeDamage(const Service::Formula::Entry& record) {
    const std::int32_t damage = record->GetArg(EventKey::damage).Int();
    // Seat -1 stands for a hit that nobody sent, such as one from the board itself; `sender` is
    // then null.
    PlayingData* sender = PlayingData::OfSeat(record->isHaveArg(EventKey::senderSeat) ? record->GetArg(EventKey::senderSeat).Int() : -1);
    PlayingData* rival = sender == &playing() ? nullptr : sender;  // players who hit themselves get no credit for it
    ActionData* action = ActionData::GetActionData(record->GetArg(EventKey::action).String());
    // Credit is given for the amount as it was sent, before the buffs of the struck player have
    // their say.
    if (rival && damage > 0) {
        if (rival->isDominate()) rival->stateData->MakeHitCount.Add(1);
        RampageManager::SaveRampage(RampageType::Hit_1, *rival, playing().block(), &playing());
        if (rival->isSelf() && action) MatchEvent::CountHit(*action);
    }
    Core::CoreBuff::Hit e(&playing());
    e.sender = sender;
    e.actionData = action;
    e.fdata = record;
    e.CallEvent(Core::Call::caster);
    // Read again because the buffs were handed this same record and may have changed it. A hit of
    // 2 that they lower to 0 still counts for the rival, but costs no heart and isn't added to
    // `HitCount`.
    const bool isDamage = record->GetArg(EventKey::damage).Int() > 0;
    if (isDamage) {
        if (playing().isDominate()) playing().stateData->HitCount.Add(1);
        // The card gets the hearts as they were before this record is stacked in the next step.
        look->HitEffect(playing().stateData->Hp.RemainPoint());
        if (playing().stateData->Hp.AddStack(record))
            engine::Guarded(GetNode(), [this] { Console().Said("damage", Service::Formula(EventKey::seat, playing().userSeat())); });
    }
    if (playing().character()) playing().character()->OnHit(isDamage);
    // The death is queued, not declared: `localdata.isDead` stays false until `OnDead` runs, after
    // the event has been shown.
    if (!playing().hasHeartLeft()) {
        if (rival) RampageManager::SaveRampage(RampageType::Kill, *rival, playing().block(), &playing());
        if (rival && rival->isSelf() && action) MatchEvent::CountMemo("action/kill/" + action->ID);
        FinishHimSystem::AddDeadShotQueue(playing(), rival);
    }
    OnUpdateStatus();
    if (!playing().isSelf()) return;
    MatchEvent::Save("gothit");
    // Looks at `sender`, not `rival`: players who hit themselves have a sender and don't count
    // here.
    if (!sender) MatchEvent::Save("gothitgact");
}

void PlayerDisplayObj::TakeHeal(const Service::Formula::Entry& record) {
    // Under this buff the heal is dropped entirely, with no effect on the card either.
    if (m_PlayerBuff->IsAffect(Affect::reduceregen)) return;
    if (record->GetArg(EventKey::heal).Int() > 0) playing().stateData->Hp.DesLastStack(record);
    OnUpdateStatus();
    // The hearts are copied now because the effect may run later, when another hit has already
    // changed them.
    const BattleConsole::Done show = engine::Bound(this, [this, hp = playing().stateData->Hp.RemainPoint()] { look->HealEffect(hp); });
    if (playing().isTeam()) Console().Keep("hp", 1, playing().block(), show);
    else show();
}

// The point counts now; the figure that flies home only shows it.
void PlayerDisplayObj::OnKeepFlagWinner(const Service::Formula::Entry& record) {
    if (playing().localdata.isDead || !playing().stateData->WinnerPoint.AddStack(record)) return;
    const bool isWinning = playing().stateData->HasFlagsToWin();
    // The turn stops as soon as the deciding flag counts, while the game is declared over when the
    // figure has arrived. In between nobody's clock should end a turn.
    if (isWinning) TurnBaseManager::Get()->OnStopTurn();
    // Emptied before the call, so the handler runs once and may set a new one for the next flag.
    if (customEventOnKeepFlag) std::exchange(customEventOnKeepFlag, {})();
    RampageManager::SaveRampage(RampageType::Flag, playing(), playing().block(), nullptr);
    OnUpdateStatus();
    engine::Guarded(GetNode(), [this] { Console().Said("flag", Service::Formula(EventKey::seat, playing().userSeat())); });
    Console().Keep("flag", 1, playing().block(), engine::Bound(this, [this, isWinning] {
                       engine::Guarded(GetNode(), [this] { look->Refresh(); });
                       if (isWinning) TurnBaseManager::Get()->OnFixGameOver_byFlag(playing().userTeam());
                   }));
}

// The answer tells whether another human was struck, so it is true even for 0 gems, when nothing
// is paid. The gems are credited at once; the effect follows 2 seconds later.
bool PlayerDisplayObj::OnGetGemOnHit(std::int32_t gems) {
    if (playing().isBot() || playing().isSelf()) return false;
    if (gems <= 0) return true;
    const GameReward::RewardData reward(GameResource::ResourceType::Gem, gems);
    MatchOutcome::AddSpecialResources(reward);
    // Remembers the block of the hit, so the effect appears there even if the player has moved on.
    // If the block is gone by then, effect and notice are skipped.
    Service::Timmer::Wait(2, GetNode(), [reward, block = engine::Ref<BlockObj>(playing().block())] {
        if (!block) return;
        MatchView::Get().stage->DrawEffect("Eff_getGem", *block, 3);
        MatchView::Get().stage->PlaySound("sfx_get_gem");
        Console().OpenNotice(
            {.type = NotifType::Grant, .seconds = 3, .values = Service::Formula(EventKey::reward, core::ToJson(reward.ToRaw()))});
    });
    return true;
}

void PlayerDisplayObj::OnDead(PlayingData* killer) {
    engine::Guarded(GetNode(), [this] {
        look->Dead(true);
        if (playing().isSelf()) Console().PlayerDie(true);
    });
    for (BuffData* buff : m_PlayerBuff->GetBuffLocalData()) m_PlayerBuff->DesBuff(*buff);
    // What must happen once per death is in this block; a repeated call skips it and goes through
    // the display and the end of the turn again.
    if (!playing().localdata.isDead) {
        PlayerBuff::OnFall(playing());
        // Counted before this player is marked as dead, so they don't count themselves: the first
        // to fall gets 0, the third gets 2.
        playing().stateData->OutBefore.Set(std::int32_t(std::ranges::count_if(
            PlayingData::players, [](const PlayingData::Ptr& other) { return other && other->localdata.isDead; })));
        playing().stateData->SeatKill.Set(killer ? killer->userSeat() : -1);
        const bool isOver = PlayingRoom::RoomState() == RoomPlayingState::GameOver;
        engine::Guarded(GetNode(), [&] {
            // A death without a killer gets no notice once the game is over, while one with a
            // killer still does.
            if (killer) Console().OpenNotice({.type = NotifType::Kill, .seconds = 3, .player = killer, .other = &playing()});
            else if (!isOver) Console().OpenNotice({.type = NotifType::Dead, .seconds = 3, .player = &playing()});
            Console().Said("dead", Service::Formula(EventKey::seat, playing().userSeat()));
        });
        MatchEvent::SaveOnce("seatfristdead", playing().userSeat());
    }
    // Marked before `OnTimeOut`, because `NextTurn` asks whether the player is alive before it
    // walks them.
    playing().localdata.isDead = true;
    playing().stateData->isDead.Set(true);
    if (playing().character()) playing().character()->OnDead();
    OnTimeOut(false);
}

void PlayerDisplayObj::OnDisconnect() {
    playing().localdata.isReady = false;
    // Leaving counts as a death without a killer, but just while the match is being played.
    if (PlayingRoom::RoomState() == RoomPlayingState::GamePlaying) OnDead(nullptr);
    look->Disconnect();
}
void PlayerDisplayObj::OnReconnect() {
    // The shared state outranks what this client believed, in both directions: a player who was
    // declared dead here alone stands up again.
    const bool isDead = playing().stateData->isDead.Flag();
    if (std::exchange(playing().localdata.isDead, isDead) != isDead) {  // the player died while this client was away, or only here
        look->Dead(isDead);
        if (playing().isSelf()) Console().PlayerDie(isDead);
    }
    if (!isDead && !playing().hasHeartLeft()) OnDead(nullptr);  // the player was falling when the connection broke
    OnUpdateStatus();
}

void PlayerDisplayObj::OnHide(bool isHidden) {
    // Counts the change from hidden to visible, on the player's own client. A second call with
    // false finds the old value false and adds nothing.
    if (std::exchange(playing().localdata.isHide, isHidden) && !isHidden && playing().isSelf()) {
        playing().stateData->UnhideCount.Add(1);
        MatchEvent::Save("unhide");
    }
    look->SetHide(isHidden);
}
