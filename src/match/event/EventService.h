// The results of an event: who is hit, who gets a buff, what lies where. The client that calculates makes these records and adds
// them to the event; every client applies them in the same way (RanderCallbackCenter).
//
//     e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, *e.action));
//
// The maker or sender may be null.
#pragma once
#include "foundation/formula/Formula.h"

struct ActionData;
struct BuffData;
struct EnvironmentData;
struct GameActivityData;
class BlockObj;
class PlayingData;

namespace EventService {

// Whether this action may affect the player, as friend or foe.
bool isCanAction(const PlayingData* sender, const PlayingData& hit, const ActionData*);

namespace CreateEvent {

using Record = Service::Formula::Entry;

// Damage. The player's buffs are told and may change it; a player who can't be hurt only shows a shield.
Record Hit(PlayingData* sender, PlayingData& hit, std::string_view name, std::int32_t damage);
Record Hit(PlayingData* sender, PlayingData& hit, const ActionData&);
Record Hit(PlayingData* sender, PlayingData& hit, const EnvironmentData&);
Record Hit(PlayingData* sender, PlayingData& hit, const BuffData&);
// Hits all living players on these blocks.
template <class Cause> Service::Formula Hit(PlayingData* sender, const std::vector<BlockObj*>& blocks, const Cause& cause);

Record Heal(PlayingData& hit, std::int32_t amount);
Record AddBuff(PlayingData* sender, PlayingData& hit, const BuffData&);
Record DesBuff(PlayingData* sender, PlayingData& hit, const BuffData&);
Record UseBuff(PlayingData& holder, const BuffData&);  // it has reacted, and won't again
Record EnvironmentsAdd(PlayingData* maker, EnvironmentData&, BlockObj&);
Record EnvironmentsDes(const EnvironmentData&, BlockObj&, PlayingData* remover);
Record UpdateFlagPoint(PlayingData&);
Record GameActivityAdd(const GameActivityData&, std::int32_t turnActive);
Record Update();

}  // namespace CreateEvent

std::vector<PlayingData*> PlayersOn(const std::vector<BlockObj*>&);

template <class Cause> Service::Formula CreateEvent::Hit(PlayingData* sender, const std::vector<BlockObj*>& blocks, const Cause& cause) {
    Service::Formula hits;
    for (PlayingData* hit : PlayersOn(blocks)) hits.AddFormula(Hit(sender, *hit, cause));
    return hits;
}

}  // namespace EventService
