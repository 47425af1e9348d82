/*
 * Merges queued records and removals into an event and thins out its hits, working on the two
 * queues in the header. AdjustFormulaProtection does this for an event about to be sent, while a
 * Playback object lives as long as an event plays and decides whether what hooks queue meanwhile
 * stays.
 */
#include "match/event/FormulaAdjustment.h"

#include <set>

#include "gamedata/match/EnvironmentData.h"
#include "match/MatchReset.h"
#include "match/buffs/PlayerBuff.h"
#include "match/event/EventKey.h"
#include "match/event/PlayerEventManager.h"
#include "match/player/PlayingData.h"

namespace FormulaAdjustment {
namespace {

void Forget() {
    OtherFormulaCall = Service::Formula();
    RemoveKeyFormulaCall.clear();
    PlayerBuff::ForgetUses();
}
const bool isReset = MatchReset::Add(Forget);

void JoinQueued(Service::Formula event) {
    // Both queues are emptied as they are read, so a second call for the same event adds just what
    // came in since.
    const Service::Formula queued = std::exchange(OtherFormulaCall, Service::Formula());
    for (const auto& record : queued.GetFormulaDatas()) event.AddFormula(record);
    for (const std::string& name : std::exchange(RemoveKeyFormulaCall, {})) event.DesAllFormula(name);
}

}  // namespace

void AdjustFormulaProtection(Service::Formula event) {
    JoinQueued(event);
    std::set<std::int32_t> seen;
    for (const auto& record : event.GetTag(EventKey::eventData)) {
        if (record->Name != EventKey::Header::hit || record->GetArg(EventKey::damage).Int() < 1) continue;
        const std::int32_t seat = record->GetArg(EventKey::hitSeat).Int();
        const PlayingData* hit = PlayingData::OfSeat(seat);
        if (hit && hit->stateData->Hp.RemainPoint() <= 1 && event[EventKey::Header::flagwinner].isHave)
            if (const EnvironmentData* flag = EnvironmentData::FlagWinner()) {
                // What this call queues has to join the same event, hence the second JoinQueued.
                flag->callfunc("clear");
                JoinQueued(event);
            }
        // A seat is hurt once: of damaging hits on seats 2, 2 and 3 the second goes. Hits with
        // damage 0 were passed over above and stay.
        if (!seen.insert(seat).second) event.DesFormula(record);
    }
    PlayerBuff::ForgetUses();
}

void AdjustFormulaHitMakeByMe(Service::Formula event, const PlayingData* player) {
    for (const auto& record : event.GetTag(EventKey::eventData))
        if (record->Name == EventKey::Header::hit) record->AddOrUpdateArg(EventKey::senderSeat, PlayerEventManager::ValidateSeat(player));
}

Playback::Playback(const PlayingData* driven) : isKept(driven ? driven->isDominate() : PlayingSetting::IsHost()) {
    if (isKept) return;
    records = std::exchange(OtherFormulaCall, Service::Formula());
    names = std::exchange(RemoveKeyFormulaCall, {});
}
Playback::~Playback() {
    if (isKept) return;
    // This empties both queues, so the earlier content is put back after it.
    Forget();
    OtherFormulaCall = records;
    RemoveKeyFormulaCall = names;
}

}  // namespace FormulaAdjustment
