/*
 * Builds the records that tell clients what an event did to players and the board. Make gives a
 * record its name, the eventData tag by which FormulaAdjustment finds it, and a random ID; the
 * CreateEvent functions add seats, IDs and amounts. Hit and EnvironmentsAdd also raise a calculate
 * call that carries the record, so hooks can act on it before it is returned. The functions don't
 * apply the result themselves: the caller puts the record into an event.
 */
#include "match/event/EventService.h"

#include "foundation/text/UniKey.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/core/Contexts.h"
#include "match/event/EventKey.h"
#include "match/player/PlayingData.h"

namespace EventService {
namespace {

using Record = CreateEvent::Record;

Record Make(std::string_view name) {
    const Record record = Service::Formula().AddFormula(std::make_shared<Service::FormulaData>(name, Service::Any(true)));
    record->SetTag(EventKey::eventData).SetUniID(Service::String::RandomUniKey(3, true));
    return record;
}

// Without a player the argument is left out. Hit does it differently and writes the seat -1.
void AddSeat(Service::FormulaData& record, std::string_view name, const PlayingData* player) {
    if (player) record.AddArg(name, player->userSeat());
}

Record Buff(std::string_view name, PlayingData* sender, PlayingData& hit, const BuffData& buff) {
    const Record record = Make(name);
    record->AddArg(EventKey::Buff::buffID, buff.ID).AddArg(EventKey::hitSeat, hit.userSeat());
    AddSeat(*record, EventKey::senderSeat, sender);
    return record;
}

}  // namespace

std::vector<PlayingData*> PlayersOn(const std::vector<BlockObj*>& blocks) { return BlockAreaSystem::PlayersOn(blocks); }

bool isCanAction(const PlayingData* sender, const PlayingData& hit, const ActionData* action) {
    // Without an action or a sender there is no side to judge by, so the player may be affected.
    if (!action || !sender) return true;
    switch (action->ActionTargetType) {
        case ActionTargetType::Onlyme: return sender->isTeamOf(hit);
        case ActionTargetType::Enemy: return !sender->isTeamOf(hit);
        default: return true;
    }
}

// The order matters: an invulnerable player gets a record without damage, and the hooks aren't
// called. Otherwise the calculate call comes first and the blockdmg affect is asked for last, so
// that it has the final word on the damage in the record.
Record CreateEvent::Hit(PlayingData* sender, PlayingData& hit, std::string_view name, std::int32_t damage) {
    const Record record = Make(EventKey::Header::hit);
    const std::int32_t senderSeat = sender ? sender->userSeat() : -1;
    if (hit.isInvulnerable()) {
        record->AddArg(EventKey::hitSeat, hit.userSeat())
            .AddArg(EventKey::senderSeat, senderSeat)
            .AddArg(EventKey::HitEffect::effectID, EventKey::HitEffect::damageshield);
        return record;
    }
    record->AddArg(EventKey::name, name)
        .AddArg(EventKey::damage, damage)
        .AddArg(EventKey::senderSeat, senderSeat)
        .AddArg(EventKey::hitSeat, hit.userSeat());
    Core::CoreBuff::Hit e(&hit);
    e.sender = sender;
    e.fdata = record;
    e.CallEvent(Core::Call::calculate);
    // e.fdata goes back instead of record, so a hook that puts another record there replaces the
    // hit. A hit of 2 that is blocked keeps its record, with damage 0 and a shield.
    if (!hit.buffs() || !hit.buffs()->IsAffect(Affect::blockdmg)) return e.fdata;
    record->UpdateArg(EventKey::damage, "0");
    record->AddArg(EventKey::HitEffect::effectID, EventKey::HitEffect::damageshield);
    return record;
}
Record CreateEvent::Hit(PlayingData* sender, PlayingData& hit, const ActionData& action) {
    const Record record = Hit(sender, hit, EventKey::action, action.Value);
    // Added after the shared Hit has returned, so hooks of the calculate call don't find the
    // action's ID in the record.
    record->AddArg(EventKey::action, action.ID);
    return record;
}
Record CreateEvent::Hit(PlayingData* sender, PlayingData& hit, const EnvironmentData& environment) {
    const Record record = Hit(sender, hit, EventKey::Header::environment, environment.Formula()[EventKey::damage].ValueInt());
    record->AddArg(EventKey::Environment::environmentID, environment.ID);
    return record;
}
Record CreateEvent::Hit(PlayingData* sender, PlayingData& hit, const BuffData& buff) {
    const Record record = Hit(sender, hit, EventKey::Header::buff, buff.Formula()[EventKey::damage].ValueInt());
    record->AddArg(EventKey::Header::buff, buff.ID);
    return record;
}

Record CreateEvent::Heal(PlayingData& hit, std::int32_t amount) {
    // A heal is also a record named hit, told apart by heal in place of damage. No calculate call
    // is made for it.
    const Record record = Make(EventKey::Header::hit);
    record->AddArg(EventKey::heal, amount).AddArg(EventKey::hitSeat, hit.userSeat());
    return record;
}
Record CreateEvent::AddBuff(PlayingData* sender, PlayingData& hit, const BuffData& buff) {
    return Buff(EventKey::Header::buff, sender, hit, buff);
}
Record CreateEvent::DesBuff(PlayingData* sender, PlayingData& hit, const BuffData& buff) {
    return Buff(EventKey::Header::desbuff, sender, hit, buff);
}
// The holder stands under hitSeat, and there is no senderSeat.
Record CreateEvent::UseBuff(PlayingData& holder, const BuffData& buff) { return Buff("usebuff", nullptr, holder, buff); }

Record CreateEvent::EnvironmentsAdd(PlayingData* maker, EnvironmentData& data, BlockObj& block) {
    const Record record = Make(EventKey::Header::environment);
    record->AddArg(EventKey::Environment::environment_act_type, EventKey::Environment::environment_add);
    AddSeat(*record, EventKey::Environment::playermaker_iD, maker);
    // The instance ID is drawn once, by the client that makes the record, and travels in it; if
    // each client drew its own, they would differ.
    record->AddArg(EventKey::Environment::environmentID, data.ID)
        .AddArg(EventKey::Environment::instance_ID, Service::String::RandomUniKey(3, true))
        .AddArg(EventKey::blockID, block.ID);
    Core::CoreEnvironment::Creating e(&block);
    e.playing = maker;
    e.environmentData = &data;
    e.evFD = record;
    e.CallEvent(Core::Call::calculate);
    return record;
}
Record CreateEvent::EnvironmentsDes(const EnvironmentData& data, BlockObj& block, PlayingData* remover) {
    // Names the thing by its kind and block. The record has no instance ID, and no hook is called.
    const Record record = Make(EventKey::Header::environment);
    record->AddArg(EventKey::Environment::environment_act_type, EventKey::Environment::environment_des)
        .AddArg(EventKey::Environment::environmentID, data.ID)
        .AddArg(EventKey::blockID, block.ID);
    AddSeat(*record, EventKey::playerID, remover);
    return record;
}

Record CreateEvent::UpdateFlagPoint(PlayingData& player) {
    // AdjustFormulaProtection looks for a record of this name when a player on the last point is
    // hit.
    const Record record = Make(EventKey::Header::flagwinner);
    record->AddArg(EventKey::hitSeat, player.userSeat());
    return record;
}
Record CreateEvent::GameActivityAdd(const GameActivityData& activity, std::int32_t turnActive) {
    const Record record = Make(EventKey::Header::gameActivity);
    record->AddArg(EventKey::GameActivity::gameActivityID, activity.ID).AddArg(EventKey::GameActivity::turnActive, turnActive);
    return record;
}
Record CreateEvent::Update() { return Make(EventKey::Header::update); }

}  // namespace EventService
