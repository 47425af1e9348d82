/*
 * Gives, ends and restores the buffs of a player. The entries in the room state say which buffs
 * there are; held follows them and adds what this client keeps for itself. AddBuff and DesBuff
 * change the entry first and then call OnUpdate, which brings held in line and ends what has run
 * out, through DesBuff again. No end is stored: EndOf derives it from the turn of giving, the
 * duration in rounds and the number of living players, so OnFall has to correct the entries when a
 * player falls.
 */
#include "match/buffs/PlayerBuff.h"

#include <algorithm>
#include <set>

#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/FormulaAdjustment.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayerDisplayObj.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

namespace {

// Shared by all players. ForgetUses must empty it between calculations, or IsBuffOnceTime would go
// on refusing these pairs.
std::set<std::pair<const PlayingData*, const BuffData*>> usedNow;

Service::Formula Entries(const PlayingData& player) { return player.stateData->Buffs.Formula(); }

// Identifies one giving of a buff, such as "12 by 3" for turn 12 and seat 3. OnReturn compares it
// to tell a buff that was given anew from the one this client knows.
std::string Given(const Service::FormulaData& entry) {
    return entry.GetArg(EventKey::Buff::turnMaker).String() + " by " +
           (entry.isHaveArg(EventKey::senderSeat) ? entry.GetArg(EventKey::senderSeat).String() : "nobody");
}

// The duration in rounds. "turns" counts the holder's own: a buff that begins in one of them needs a round more to reach the next.
// Between two turns, the one that is about to begin counts as the next.
std::int32_t Rounds(const BuffData& buff, const PlayingData& holder, std::int32_t turn) {
    // With turns = 1, four living players and a buff from turn 10: if that is the holder's own
    // turn, it lasts 2 rounds, to turn 18, and covers their turn 14. If their turn is 12, one
    // round, to turn 14, is enough.
    const bool isOwnTurn = PlayingRoom::PlayerTurn.Int() == holder.userSeat() && holder.display()->TurnNumber() == turn;
    return buff.Formula()["turns"].isHave ? buff.Formula()["turns"].ValueInt() + isOwnTurn : buff.Formula()["duration"].ValueInt();
}

constexpr std::string_view spared = "spared";  // turns that were already played, but are missing in the shorter rounds after a death
// The running number of the turn at which the buff is over: given in turn 10 for 2 rounds of 4
// turns, it ends at 18, plus what OnFall has spared.
std::int32_t EndOf(const Service::FormulaData& entry, std::int32_t turnsOfRound) {
    return entry.GetArg(EventKey::Buff::turnMaker).Int() + entry.GetArg(EventKey::duration).Int() * turnsOfRound +
           entry.GetArg(spared).Int();
}

}  // namespace

void PlayerBuff::AddBuff(BuffData& buff, PlayingData* maker, std::int32_t turn) {
    if (turn < 0) turn = PlayingRoom::TurnRunningNumber.Int();
    if (player.localdata.isDead || IsAffect(Affect::outworld)) return;
    player.stateData->Buffs.Change([&](Service::Formula& all) {
        // The old entry goes first, so that none of its arguments, such as spared turns, counts
        // for the new one.
        all.DesFormula(buff.ID);
        all.AddFormula(buff.ID, "buffID-" + std::to_string(turn));
    });
    // Only the client that drives the player sends the results; the others would send the same.
    Service::Formula result;
    Core::CoreBuff::Creating creating(&player);
    creating.buffData = &buff;
    creating.maker = maker;
    creating.formula = result;
    // At this point isHave is already true for the buff, but its entry has no duration or turn
    // yet, so a rule can't ask here how long it will last.
    creating.CallEvent(Core::Call::calculate);
    player.stateData->Buffs.Change([&](Service::Formula& all) {
        const auto entry = all.GetFormula(buff.ID);
        if (maker) entry->AddOrUpdateArg(EventKey::senderSeat, maker->userSeat());
        // Zero rounds are not stored. The missing argument is what isHaveDuration goes by, and it
        // keeps EndTimedOut from ending the buff in the very turn it was given.
        if (const std::int32_t rounds = Rounds(buff, player, turn); rounds > 0) entry->AddOrUpdateArg(EventKey::duration, rounds);
        entry->AddOrUpdateArg(EventKey::Buff::turnMaker, turn);
    });
    OnUpdate();
    // If the player had this buff before, OnUpdate keeps its Held with the old text. Without this
    // line, OnReturn would take the buff for a different one and start it again.
    if (Held* h = Find(buff.ID)) h->given = Given(*Entries(player).GetFormula(buff.ID));
    Wear(buff, true);
    Core::CoreBuff::Creating shown(&player);
    shown.buffData = &buff;
    shown.maker = maker;
    shown.CallEvent(Core::Call::caster);
    if (PlayerDisplayObj* card = player.display()) card->Refresh();
    if (result.Count() > 0 && player.isDominate()) PlayerEventManager::OnUpdate(&player, result);
}

void PlayerBuff::DesBuff(const BuffData& buff) {
    if (player.localdata.isDead || !isHave(buff)) return;
    // The entry goes before the event, so a rule that calls DesBuff for the same buff in turn
    // finds nothing to do and the calls can't circle.
    player.stateData->Buffs.Change([&](Service::Formula& all) { all.DesFormula(buff.ID); });
    Core::CoreBuff::Des e(&player);  // the buff is still in the list, so its own rule is called, too
    e.buffData = const_cast<BuffData*>(&buff);
    e.CallEvent(Core::Call::caster);
    OnUpdate();
    Wear(buff, false);
    if (PlayerDisplayObj* card = player.display()) card->Refresh();
}

void PlayerBuff::UpdateBuff(const BuffData& buff, std::string_view key, std::string_view value) {
    if (player.localdata.isDead || !isHave(buff)) return;
    player.stateData->Buffs.Change([&](Service::Formula& all) { all.GetFormula(buff.ID)->AddOrUpdateArg(key, value); });
    OnUpdate();
}

// Compares by ID alone: a buff that was replaced in the room keeps its Held, with its values and
// AffectOptions.
void PlayerBuff::OnUpdate() {
    const Service::Formula entries = Entries(player);
    std::erase_if(held, [&](const auto& h) { return !entries[h->data.ID].isHave; });
    for (const auto& entry : entries.GetFormulaDatas())
        if (BuffData* data = BuffData::GetBuffDataData(entry->Name); data && !Find(entry->Name))
            held.push_back(std::make_shared<Held>(*data, Given(*entry)));
    EndTimedOut();
}

void PlayerBuff::OnReturn() {
    const Service::Formula entries = Entries(player);
    // A copy, because the loop erases from held; it also keeps each Held alive until its turn in
    // the loop is over.
    for (const auto& h : std::vector(held)) {
        // A buff known as "7 by 1" but stored as "9 by 2" is dropped here and comes back as new in
        // the loop below.
        if (entries[h->data.ID].isHave && Given(entries[h->data.ID]) == h->given) continue;
        Core::CoreBuff::Des e(&player);
        e.buffData = &h->data;
        e.CallEvent(Core::Call::caster);
        std::erase(held, h);
        Wear(h->data, false);
    }
    bool isAnyNew = false;
    for (const auto& entry : entries.GetFormulaDatas()) {
        BuffData* data = BuffData::GetBuffDataData(entry->Name);
        if (!data || Find(entry->Name)) continue;
        held.push_back(std::make_shared<Held>(*data, Given(*entry)));
        Wear(*data, true);
        isAnyNew = true;
    }
    // One event without buffData for all the new buffs together, after the whole list is complete.
    if (isAnyNew) Core::CoreBuff::Creating(&player).CallEvent(Core::Call::caster);
}

void PlayerBuff::Wear(const BuffData& buff, bool isWorn) {
    CharacterObj* character = player.character();
    if (!character) return;
    if (!isWorn) character->OnDesGraphicParent(buff.ID);
    else if (!buff.Model.empty()) character->OnAddGraphicParent(buff.Model, buff.ID);
    // Called both when the buff begins and when it ends. Callers bring held up to date first, so
    // that IsAffect already gives the new answer here.
    if (buff.IsAffect(Affect::hide) || buff.IsAffect(Affect::unhide)) character->OnHide();
}

void PlayerBuff::EndTimedOut() {
    // DesBuff erases from held and comes back here through OnUpdate, so the loop needs a copy. A
    // buff that such an inner call has ended has no entry any more and is skipped.
    for (const auto& h : std::vector(held)) {
        if (!isHaveDuration(h->data) || !isTimeOut(h->data)) continue;
        Core::CoreBuff::TimeOut e(&player);
        e.buffData = &h->data;
        e.CallEvent(Core::Call::caster);
        DesBuff(h->data);
    }
}

bool PlayerBuff::isHave(const BuffData& buff) const { return Entries(player)[buff.ID].isHave; }
Service::Formula::Entry PlayerBuff::GetBuffPlayingData(const BuffData& buff) const {
    return isHave(buff) ? Entries(player).GetFormula(buff.ID) : nullptr;
}
PlayingData* PlayerBuff::Maker(const BuffData& buff) const {
    const auto entry = GetBuffPlayingData(buff);
    // Seats count from 0, so a missing maker has to be told by the argument, not by its value.
    return entry && entry->isHaveArg(EventKey::senderSeat) ? PlayingData::OfSeat(entry->GetArg(EventKey::senderSeat).Int()) : nullptr;
}

// Goes by held, not by the room: an entry counts once OnUpdate or OnReturn has taken it in.
bool PlayerBuff::IsAffect(Affect affect) const {
    const std::string_view name = core::NameOf(affect);
    return std::ranges::any_of(held,
                               [&](const auto& h) { return h->data.IsAffect(affect) || std::ranges::count(h->AffectOptions, name) > 0; });
}
void PlayerBuff::AddSpecialAffect(const BuffData& buff, Affect affect) {
    Held* h = Find(buff.ID);
    const std::string name(core::NameOf(affect));
    if (h && std::ranges::count(h->AffectOptions, name) == 0) h->AffectOptions.push_back(name);
}
// Takes back what AddSpecialAffect added; an affect from the buff's own row stays.
void PlayerBuff::RemoveSpecialAffect(const BuffData& buff, Affect affect) {
    if (Held* h = Find(buff.ID)) std::erase(h->AffectOptions, core::NameOf(affect));
}

std::int32_t PlayerBuff::GetDuration(const BuffData& buff) const {
    const auto entry = GetBuffPlayingData(buff);
    if (!entry) return 0;
    // Given in turn 10 for 2 rounds with four living players, it has 10 + 8 - 15 = 3 turns left in
    // turn 15. The result is 0 or less once the buff is over.
    return EndOf(*entry, PlayingRoom::PlayerAliveCount()) - PlayingRoom::TurnRunningNumber.Int();
}
void PlayerBuff::OnFall(const PlayingData& fallen) {
    std::int32_t others = 0, next = 0;  // living players except the fallen one; the turns until that one's would have come
    // Starts with the seat after the current one and ends with the current one, so a player who
    // falls in their own turn gets a full round as next.
    for (std::int32_t i = 1; i <= PlayingSetting::playingCount(); ++i) {
        const PlayingData* player = PlayingData::OfSeat((PlayingRoom::PlayerTurn.Int() + i) % PlayingSetting::playingCount());
        if (player == &fallen) next = others + 1;
        else others += player && player->isAlive();
    }
    const std::int32_t round = others + 1;
    for (const PlayingData* player : PlayingData::Ready())
        player->stateData->Buffs.Change([&](Service::Formula& all) {
            for (const auto& entry : all.GetFormulaDatas()) {
                // missed counts the turns of the fallen player that would have come before the
                // buff's end. Example: given in turn 10 for 2 rounds of 4, now turn 11, so left is
                // 7; with next = 2 they would have played turns 13 and 17, and missed is (7 - 2 -
                // 1) / 4 + 1 = 2.
                const std::int32_t left = EndOf(*entry, round) - PlayingRoom::TurnRunningNumber.Int(),
                                   missed = left > next ? (left - next - 1) / round + 1 : 0;
                // A shorter round takes one turn per round of duration off the end, also for
                // rounds already played. Adding the duration back and subtracting missed moves the
                // end by missed alone: in the example from 18 to 10 + 2 * 3 + 2 - 2 = 16.
                if (entry->isHaveArg(EventKey::duration))
                    entry->AddOrUpdateArg(spared, entry->GetArg(spared).Int() + entry->GetArg(EventKey::duration).Int() - missed);
            }
        });
}
// GetDuration gives 0 for a buff that the player doesn't have, so that has to be ruled out first.
bool PlayerBuff::isTimeOut(const BuffData& buff) const { return isHave(buff) && GetDuration(buff) < 1; }
bool PlayerBuff::isHaveDuration(const BuffData& buff) const {
    const auto entry = GetBuffPlayingData(buff);
    return entry && entry->isHaveArg(EventKey::duration);
}

bool PlayerBuff::IsBuffOnceTime(const BuffData& buff) {
    // isHave comes first, so that asking for a missing buff doesn't use up its one time.
    if (!isHave(buff) || !usedNow.emplace(&player, &buff).second) return false;
    FormulaAdjustment::OtherFormulaCall.AddFormula(EventService::CreateEvent::UseBuff(player, buff));
    return true;
}
void PlayerBuff::ForgetUses() { usedNow.clear(); }

std::vector<BuffData*> PlayerBuff::GetBuffData() const {
    std::vector<BuffData*> active;
    const Service::Formula entries = Entries(player);
    // Reads the room, where an entry can be marked "unactive" to leave it out; GetBuffLocalData
    // reads held and knows no such mark.
    for (const auto& entry : entries.GetFormulaDatas())
        if (BuffData* data = BuffData::GetBuffDataData(entry->Name); data && !entry->isHaveArg("unactive")) active.push_back(data);
    return active;
}
std::vector<BuffData*> PlayerBuff::GetBuffLocalData() const {
    std::vector<BuffData*> all;
    for (const auto& h : held) all.push_back(&h->data);
    return all;
}
PlayerBuff::Held* PlayerBuff::Find(std::string_view buffID) {
    const auto found = std::ranges::find_if(held, [&](const auto& h) { return h->data.ID == buffID; });
    return found == held.end() ? nullptr : found->get();
}
