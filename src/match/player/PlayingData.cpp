/*
 * Keeps the state of every seat and works out what the match asks about it. A record starts with
 * an ID and its info; OnReady then adds the PlayingState, whose room keys end in the player ID, so
 * clients that build a record for the same ID address the same values. Hits and flags pass through
 * StateStack as records with ids, and counts, the win check and the turn step are worked out from
 * the room on each call. Questions about character, block and buffs go through the references in
 * localdata and give null or false while those are empty.
 */
#include "match/player/PlayingData.h"

#include <algorithm>

#include "gamedata/match/PlayModeData.h"
#include "match/board/BlockObj.h"
#include "match/bots/BotData.h"
#include "match/bots/BotSystem.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"

namespace {

using enum RoomKey::Sender;

// The field comes before the player ID: "dead" of player "p1" is stored as "statedata-dead-p1".
RoomKey State(std::string_view name, const std::string& playerID, RoomKey::Sender sender, std::int32_t missing = 0) {
    return RoomKey("statedata-" + std::string(name) + '-' + playerID, sender, missing);
}

}  // namespace

// The maximum serves only RemainPoint and doesn't cap AddStack: four counted records with a
// maximum of 3 leave -1.
StateStack::StateStack(const std::string& name, const std::string& playerID, std::int32_t maximum)
    : History(State(name, playerID, host)), Removed(State(name + "_removed", playerID, host)), m_Max(maximum) {}

void StateStack::Reset() {
    History.Set(Service::Formula());
    Removed.Set("");
}
// A record counts only if its id is in neither list. The second check matters after a heal: the
// hit has left History, and only Removed keeps a repeated event from counting it again.
bool StateStack::AddStack(const Service::Formula::Entry& record) {
    if (std::ranges::any_of(History.Formula().GetFormulaDatas(), [&](const auto& e) { return e->uniID == record->uniID; })) return false;
    if (std::ranges::count(Removed.List(), record->uniID) > 0) return false;
    History.Change([&](Service::Formula& all) { all.AddFormula(record->Name, true).SetUniID(record->uniID); });
    return true;
}
// With hits a and b in History, heal h puts h and a into Removed and leaves b, so the count falls
// from 2 to 1. The same heal again finds h and changes nothing. With no hit to heal, h is noted
// all the same and can't take away a later one.
void StateStack::DesLastStack(const Service::Formula::Entry& record) {
    std::vector<std::string> removed = Removed.List();
    if (std::ranges::count(removed, record->uniID) > 0) return;
    removed.push_back(record->uniID);
    if (CountPoint() > 0) {
        removed.push_back(History.Formula()[std::size_t(0)].uniID);  // a hit that was healed stays healed
        History.Change([](Service::Formula& all) { all.GetFormulaDatas().erase(all.GetFormulaDatas().begin()); });
    }
    Removed.SetList(removed);
}

// Both maxima are copied from the current play mode now, so the mode has to be chosen before a
// player is made ready.
PlayingState::PlayingState(const std::string& id)
    : Hp("hp", id, PlayingSetting::maxHp()),
      WinnerPoint("winnerpoint", id, PlayingSetting::maxWinnerPoint()),
      isDead(State("dead", id, host)),
      SeatKill(State("seatKill", id, host)),
      BlockPosition(State("blockposition", id, host)),
      Buffs(State("buff", id, host)),
      OutBefore(State("outBefore", id, host)),
      EnergyCharge(State("energyCharge", id, writer)),
      ActionItems(State("actionItems", id, writer)),
      RampagePoint(State("rampagePoint", id, writer)),
      CountOfTurnRound(State("countOfTurnRound", id, writer)),
      isDigGround(State("isDigGround", id, writer)),
      isTakeAction(State("isTakeAction", id, writer)),
      isWalk(State("isWalk", id, writer)),
      HitCount(State("hitCount", id, writer)),
      MakeHitCount(State("makeHitCount", id, writer)),
      UnhideCount(State("unhideCount", id, writer)),
      isAcceptReplay(State("isAcceptReplay", id, writer)) {}

// SeatKill, BlockPosition, OutBefore and the values of the player's own turn keep what they had.
void PlayingState::ResetState() {
    Hp.Reset();
    WinnerPoint.Reset();
    isDead.Set(false);
    Buffs.Set(Service::Formula());
}
// The list matches the keys whose sender is the host; a new key of that kind has to be added by
// hand.
void PlayingState::Keep() const {
    for (const RoomKey* value :
         {&Hp.History, &Hp.Removed, &WinnerPoint.History, &WinnerPoint.Removed, &isDead, &SeatKill, &BlockPosition, &Buffs, &OutBefore})
        value->Keep();
}
BlockObj* PlayingState::Block() const { return BlockObj::GetBlock(BlockPosition.Int()); }
// Without the test for a positive number, a mode that asks for 0 flags would be won at once, as 0
// >= 0.
bool PlayingState::HasFlagsToWin() const {
    const std::int32_t wanted = PlayingSetting::maxWinnerPoint();
    return wanted > 0 && WinnerPoint.CountPoint() >= wanted;
}
::TurnState PlayingState::TurnState() const {
    // The order of the tests is the order of the turn: after digging but before an action the
    // answer is TakeAction, even if isWalk is already set.
    if (isDead.Flag()) return ::TurnState::None;
    if (!isDigGround.Flag()) return ::TurnState::DigGround;
    if (!isTakeAction.Flag()) return ::TurnState::TakeAction;
    return isWalk.Flag() ? ::TurnState::None : ::TurnState::Walk;
}

// The info is built from m_playerID because the parameter has been moved from by then; m_playerID
// must stay declared above it.
PlayingData::PlayingData(std::string playerID, online::RelayPlayerPtr relayPlayer)
    : m_playerID(std::move(playerID)), m_photonplayer(std::move(relayPlayer)), info(std::make_shared<Playing::PlayingInfo>(m_playerID)) {}
// Defined here because the unique_ptr to BotData needs the complete type, which the header only
// forward-declares.
PlayingData::~PlayingData() = default;

PlayingData* PlayingData::OfSeat(std::int32_t seat) {
    return seat >= 0 && seat < std::int32_t(players.size()) ? players[std::size_t(seat)].get() : nullptr;
}
std::vector<PlayingData*> PlayingData::Ready() {
    std::vector<PlayingData*> ready;
    for (const Ptr& p : players)
        if (p && p->isReady()) ready.push_back(p.get());
    return ready;
}
void PlayingData::OnClearAll() {
    player.reset();
    players.clear();
    BotSystem::Forget();
}

// The state takes its keys from the new info, so info is replaced first. BotData comes last and
// receives a record that already has its state; people get one as well as bots.
void PlayingData::OnReady(std::shared_ptr<Playing::PlayingInfo> i) {
    localdata.isReady = true;
    info = std::move(i);
    stateData = std::make_unique<PlayingState>(info->PlayerID());
    localdata.botData = std::make_unique<BotData>(*this);
}

// In a room the relay's master is the host. Without a relay player, seat 0 is.
bool PlayingData::isHost() const {
    return m_photonplayer ? RoomKey::line && RoomKey::line->MasterNumber() == m_photonplayer->number : userSeat() == 0;
}
bool PlayingData::isMyTurn() const { return PlayingRoom::PlayerTurn.Int() == userSeat(); }
bool PlayingData::isDominate() const { return isSelf() || (isBot() && PlayingSetting::IsHost()); }
bool PlayingData::isTimeOver() const { return display() && display()->isTimeOver(); }
std::int32_t PlayingData::KillCount() const {
    // The death flags also protect the seat test: SeatKill is built with 0 for a missing value, so
    // without them a living player would count as a kill of seat 0.
    return std::int32_t(std::ranges::count_if(players, [this](const Ptr& p) {  // players who have left since count, too
        return p && p->stateData && p->localdata.isDead && p->stateData->isDead.Flag() && p->stateData->SeatKill.Int() == userSeat();
    }));
}

CharacterObj* PlayingData::character() const { return localdata.m_character.Get(); }
BlockObj* PlayingData::block() const { return character() ? character()->block() : nullptr; }
PlayerDisplayObj* PlayingData::display() const { return localdata.display.Get(); }
PlayerBuff* PlayingData::buffs() const { return display() ? &display()->PlayerBuff() : nullptr; }
bool PlayingData::isInvulnerable() const {
    return (block() && block()->BlockStatusData.isInvulnerable()) || (buffs() && buffs()->IsAffect(Affect::outworld));
}

std::int32_t PlayingSetting::maxplayer() { return PlayModeData::CurrentPlayModeData()->MaxPlayer; }
std::int32_t PlayingSetting::maxHp() { return PlayModeData::CurrentPlayModeData()->MaxHp; }
std::int32_t PlayingSetting::maxWinnerPoint() { return PlayModeData::CurrentPlayModeData()->MaxWinnerPoint; }
// The usual 15 applies only while there is no local player. A loadout that isn't stored yet gives
// 0, the default of MaxEnergy.
std::int32_t PlayingSetting::maxEnergyCharge() {
    constexpr std::int32_t usual = 15;
    return PlayingData::player ? PlayingData::player->playingInfo().playingCompact.Stored().MaxEnergy : usual;
}
bool PlayingSetting::IsHost() { return PlayingData::player && PlayingData::player->isHost(); }
