// The results of an event: who is hit, who gets a buff, what lies where. Whoever calculates makes these records and adds
// them to the event; every client applies them alike (RanderCallbackCenter).
//
//     e.formula.AddFormula(EventService::CreateEvent::Hit(e.sender, *e.hit, *e.action));
//
// A maker or sender may be none.
#pragma once
#include "foundation/formula/Formula.h"

struct ActionData;
struct BuffData;
struct EnvironmentData;
struct GameActivityData;
class BlockObj;
class PlayingData;

namespace EventService {

// May this action touch him, friend or foe?
bool isCanAction(const PlayingData* sender, const PlayingData& hit, const ActionData*);

namespace CreateEvent {

using Record = Service::Formula::Entry;

// Damage. His buffs hear of it and may change it; who is out of reach only shows his shield.
Record Hit(PlayingData* sender, PlayingData& hit, std::string_view name, std::int32_t damage);
Record Hit(PlayingData* sender, PlayingData& hit, const ActionData&);
Record Hit(PlayingData* sender, PlayingData& hit, const EnvironmentData&);
Record Hit(PlayingData* sender, PlayingData& hit, const BuffData&);
// Everybody who stands on these blocks and lives.
template <class Cause> Service::Formula Hit(PlayingData* sender, const std::vector<BlockObj*>& blocks, const Cause& cause);

Record Heal(PlayingData& hit, std::int32_t amount);
Record AddBuff(PlayingData* sender, PlayingData& hit, const BuffData&);
Record DesBuff(PlayingData* sender, PlayingData& hit, const BuffData&);
Record UseBuff(PlayingData& holder, const BuffData&);  // it has reacted, and does not again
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
