/*
 * Adds, changes and removes the things lying on blocks, and supplies ready-made rules for them,
 * such as lasting some turns or splitting onto neighbours. Tools mainly edit the room's entries;
 * objects follow when the block refreshes. Rules with an outcome work in two phases that share an
 * event formula: calculate writes the result into it, and caster reads it back and applies or
 * shows it. Random choices are therefore made once, in calculate. Binders registered per
 * CallEffect attach such rules to a data row.
 */
#include "match/board/EnvironmentManager.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "engine/Log.h"
#include "foundation/text/UniKey.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

namespace EnvironmentManager {
namespace {

// A static inside the function is built at first use, so binders may be registered during static
// initialization, whatever the order of the source files.
std::map<CallEffect, Binder>& Binders() {
    static std::map<CallEffect, Binder> binders;
    return binders;
}

// Something new takes its place. Players who had not found it don't see it disappear either.
void MakeWay(BlockObj& block, const EnvironmentData& old) {
    Tools::Des(block, old);
    EnvironmentObj* object = block.EnvironmentInBlock.GetParentEnvironmentObj(old);
    // The entry is already gone, so a visible object leaves at the next refresh. A hidden one is
    // removed at once by force.
    if (object && object->isHidden && !object->isIndestructible) block.EnvironmentInBlock.DesParentEnvironment(object, true);
}

void DesOthersOfItsKind(BlockObj& block, const EnvironmentData& data) {
    // Copied, because MakeWay changes the entries that the list is read from.
    for (EnvironmentData* other : std::vector(block.EnvironmentInBlock.GetEnvironmentData()))
        if (other->ID != data.ID && other->SummonType == data.SummonType) MakeWay(block, *other);
}

// Writes its maker and the arguments of its record into the entry.
void NoteMaker(BlockObj& block, const EnvironmentData& data, const PlayingData& maker, const Service::FormulaData* record) {
    // Update ignores a missing entry, so the caller has to add the entry first.
    Tools::Update(block, data, EventKey::Environment::playermaker_iD, std::to_string(maker.userSeat()), {});
    // An instance ID is generated only if the record brings none; otherwise the loop below copies
    // the record's own.
    if (!record || !record->isHaveArg(EventKey::Environment::instance_ID))
        Tools::Update(block, data, EventKey::Environment::instance_ID, Service::String::RandomUniKey(0, true), {});
    if (!record) return;
    block.RoomBlockData.Environments.Change([&](Service::Formula& all) {
        const auto entry = all.GetFormula(data.ID);
        for (const auto& arg : record->GetArgs()) entry->AddOrUpdateArg(arg.argName, arg.argData.value_or(""));
    });
}

void KeepOnlyNewest(BlockObj& block, const EnvironmentData& data, const PlayingData* maker) {
    for (EnvironmentObj* old : EnvironmentObj::FindEnvironmentOnArena(data.ID, maker))
        if (&old->block != &block) old->block.EnvironmentInBlock.OnPlayingDes(data);
}

void ShowDuration(EnvironmentData& data, BlockObj& block) {
    if (EnvironmentObj* object = block.EnvironmentInBlock.GetParentEnvironmentObj(data))
        object->TextDuration(object->isHiding);  // only its maker sees the number of a hidden one
}

}  // namespace

// A second binder for the same effect replaces the first.
void AddBinder(CallEffect effect, Binder binder) { Binders()[effect] = binder; }
void InitLauncher(EnvironmentData& data) {
    if (const auto found = Binders().find(data.CallEffect); found != Binders().end()) found->second(data);
}

// Puts an entry on an unbroken block. The order matters: old things make way, the entry is
// written, and only then can its maker be noted in it. The object appears at the block's next
// refresh, which OnPlayingAdd requests.
void Tools::Add(BlockObj& block, EnvironmentData* data, PlayingData* maker, const Service::FormulaData* record) {
    if (block.BlockStatusData.isRedZone) return engine::LogWarning("!! Can't Add Block.isRedZone");
    if (!data) return engine::LogWarning("!! Can't Add EnvironmentData == null");
    if (block.RoomBlockData.Environments.Formula()[data->ID].isHave) {
        MakeWay(block, *data);
        // Placing the same thing again must start afresh. If the old object stayed, Render would
        // return it and Init would not run for the new entry.
        if (EnvironmentObj* old = block.EnvironmentInBlock.GetParentEnvironmentObj(*data)) {
            // Cleared so that the unforced removal in the next line isn't refused.
            old->isIndestructible = false;
            block.EnvironmentInBlock.DesParentEnvironment(old, false);
        }
    } else if (!data->IsCanOverlap) {
        DesOthersOfItsKind(block, *data);
    }
    block.RoomBlockData.Environments.Change([&](Service::Formula& all) { all.AddFormula(data->ID, true); });
    if (data->SummonType == SummonType::flagwinner) PlayingRoom::BlockFlagID.Set(block.ID);
    if (maker && data->SummonType == SummonType::action) NoteMaker(block, *data, *maker, record);
    // Runs after the new entry is in place and skips this block, so the newest one survives while
    // those found on other blocks go.
    if (data->Formula()["oncespwan"].Status) KeepOnlyNewest(block, *data, maker);
}

// Tests for the entry first, so the room isn't changed for nothing. The object stays until the
// block is refreshed.
void Tools::Des(BlockObj& block, const EnvironmentData& data) {
    if (block.RoomBlockData.Environments.Formula()[data.ID].isHave)
        block.RoomBlockData.Environments.Change([&](Service::Formula& all) { all.DesFormula(data.ID); });
}
void Tools::DesAll(BlockObj& block) { block.RoomBlockData.Environments.Set(Service::Formula()); }

void Tools::Update(BlockObj& block, const EnvironmentData& data, std::string_view key, std::string_view value,
                   std::string_view instanceID) {
    const Service::FormulaData& there = block.RoomBlockData.Environments.Formula()[data.ID];
    // An update meant for one instance is dropped if another has taken its place: after "a" is
    // replaced by "b", a late change for "a" has no effect. An empty instanceID matches whichever
    // is there.
    if (!there.isHave || (!instanceID.empty() && there.GetArg(EventKey::Environment::instance_ID).String() != instanceID)) return;
    block.RoomBlockData.Environments.Change([&](Service::Formula& all) { all.GetFormula(data.ID)->AddOrUpdateArg(key, value); });
}

void GoWhenOpened(EnvironmentData& data) {
    // The hook keeps the row's address, so the row must stay where it is; a copy of it would carry
    // a hook that still points to the original.
    data.caster.Environment.OnOpenBlock = [row = &data](Core::CoreEnvironment::OpenBlock& e) {
        e.formula.AddFormula(EventService::CreateEvent::EnvironmentsDes(*row, *e.block, nullptr));
    };
}

// Both end-of-turn hooks are needed: the first records the remaining turns in the event, the
// second applies them to the entry.
void LastTurns(EnvironmentData& data) {
    data.caster.Environment.OnCreating = [row = &data](Core::CoreEnvironment::Creating& e) { InitTimeOut(*row, *e.block); };
    data.calculate.Environment.OnEndturn = [row = &data](Core::CoreEnvironment::Endturn& e) {
        TimeOut(Core::Call::calculate, *row, *e.block, e.formula);
    };
    data.caster.Environment.OnEndturn = [row = &data](Core::CoreEnvironment::Endturn& e) {
        TimeOut(Core::Call::caster, *row, *e.block, e.formula);
    };
}

// Written once: a reconnect or a refresh doesn't restart it.
void InitTimeOut(EnvironmentData& data, BlockObj& block) {
    if (!block.EnvironmentInBlock.GetEnvironmentPlayingData(data)->isHaveArg(EventKey::duration))
        Tools::Update(block, data, EventKey::duration, core::NumberText(data.Formula()["duration"].Value), {});
    ShowDuration(data, block);
}

// Counts one turn down. With duration 3, calculate records 2 without touching the entry, and
// caster then writes 2. With duration 1 the record is 0, and caster asks for removal instead. On
// expiry ontimeout is called in both phases, so it must not assume a single call.
void TimeOut(Core::Call phase, EnvironmentData& data, BlockObj& block, Service::Formula event, const std::function<void()>& ontimeout) {
    const auto entry = block.EnvironmentInBlock.GetEnvironmentPlayingData(data);
    if (phase == Core::Call::calculate) {
        const std::int32_t left = entry->GetArg(EventKey::duration).Int() - 1;
        Service::Formula record(EventKey::duration, left);
        record.AddFormula(EventKey::blockID, block.ID);
        record.AddFormula(EventKey::Environment::environmentID, data.ID);
        event.AddFormula(EventKey::timeout, record);
        if (ontimeout && left <= 0) ontimeout();
        return;
    }
    // The entry may have been removed between the two phases; then only the display is left to
    // refresh.
    if (entry->isHave) {
        std::int32_t left = 0;
        for (const auto& each : event.GetFormulas(EventKey::timeout)) {
            const Service::Formula record = each->SubFormula();
            // One event can carry timeouts of several things, so both the block and the
            // environment must match. If none matches, left stays 0 and the thing is removed.
            if (record[EventKey::blockID].ValueInt() == block.ID && record[EventKey::Environment::environmentID].Text == data.ID)
                left = record[EventKey::duration].ValueInt();
        }
        if (left >= 1) {
            block.EnvironmentInBlock.OnPlayerUpdate(data, EventKey::duration, std::to_string(left));
        } else {
            event.AddFormula(EventService::CreateEvent::EnvironmentsDes(data, block, nullptr));
            if (ontimeout) ontimeout();
        }
    }
    ShowDuration(data, block);
}

// Hits the player who entered and spreads to random blocks nearby. Calculate chooses the blocks
// and adds the hits; caster only shoots the effect at the blocks recorded there.
void SplitBoom(Core::Call phase, PlayingData* entered, BlockObj& block, EnvironmentData& data, Service::Formula event) {
    if (phase == Core::Call::caster) {
        bool isMute = false;  // one sound is enough
        for (const auto& to : SplitOf(event, data, block).GetFormulas(EventKey::blockID))
            if (BlockObj* target = BlockObj::GetBlock(to->ValueInt()))
                MatchView::Get().stage->Shoot("Eff_firesplit", block, *target, {}, std::exchange(isMute, true));
        return;
    }
    const double count = data.Formula()["splitcount"].Value;
    const std::vector<double>& range = data.Formula()["range"].Range();
    // Range needs two numbers, handed to Around as its bounds; without them or without a positive
    // count nobody is hit.
    if (count <= 0 || range.size() < 2) return;
    Blocks around = BlockAreaSystem::Around(block, std::int32_t(range[0]), std::int32_t(range[1]));
    BlockAreaSystem::Shuffle(around);
    PlayingData* maker = block.EnvironmentInBlock.GetPlayerMaker(data);
    if (entered) event.AddFormula(EventService::CreateEvent::Hit(maker, *entered, data));
    // Cutting a shuffled list makes the choice random. A count of 2.5 takes 3 blocks, or 2 if only
    // 2 are around; without the minimum, resize would fill up with null pointers.
    around.resize(std::min(around.size(), std::size_t(std::ceil(count))));
    Service::Formula split;
    for (BlockObj* each : around) {
        // The player who entered has been hit above and is skipped here, so one split doesn't hit
        // them twice.
        for (PlayingData* hit : BlockAreaSystem::PlayersOn({each}))
            if (hit != entered) event.AddFormula(EventService::CreateEvent::Hit(maker, *hit, data));
        split.AddFormula(EventKey::blockID, each->ID);
    }
    AddSplit(event, data, block, split);
}

void AddSplit(Service::Formula event, const EnvironmentData& what, const BlockObj& on, const Service::Formula& split) {
    // The tag joins environment and block, for example "x/12" for ID "x" on block 12, so that
    // SplitOf finds the right split when an event holds several.
    event.AddFormula(EventKey::split, split).SetTag(what.ID + '/' + std::to_string(on.ID));
}
Service::Formula SplitOf(const Service::Formula& event, const EnvironmentData& what, const BlockObj& on) {
    return event.GetFormula(EventKey::split, what.ID + '/' + std::to_string(on.ID))->SubFormula();
}

BuffData* BuffOf(const EnvironmentData& row) { return BuffData::GetBuffDataData(row.Formula()["buffID"].Text); }

bool isCanHitstone(const EnvironmentData& data) { return data.Formula()["hitDestory"].Status; }
// Both sides must agree: the row has to allow it through hitDestory and the action has to bring
// hitstone. A hit without an action destroys nothing.
bool isCanDestoryOnHitAction(const EnvironmentData& data, const ActionData* action) {
    return action && isCanHitstone(data) && action->Formula["hitstone"].Status;
}

// Returns true if the removal was added to the event. The energy display is an extra for the
// acting player's own client, and its amount loses any fraction in the cast.
bool DestoryOnHitAction(const EnvironmentData& data, Core::CoreEnvironment::Hit& e) {
    if (!isCanDestoryOnHitAction(data, e.action)) return false;
    e.formula.AddFormula(EventService::CreateEvent::EnvironmentsDes(data, *e.block, e.playing));
    if (e.playing && e.playing->isSelf() && PassiveManager::isHave(PassiveAbility::BreakEnviEnergy, *e.playing))
        MatchView::Get().console->Keep("energy", std::int32_t(PassiveManager::Calculate(PassiveAbility::BreakEnviEnergy, 0, *e.playing)),
                                       e.block, [] {});
    return true;
}

Core::CoreEnvironment::Creating GenNorminiCreating(PlayingData* player, EnvironmentObj& object, BlockObj& block,
                                                   const Service::Formula& formula) {
    Core::CoreEnvironment::Creating e(&block);
    e.playing = player;
    e.environmentObj = &object;
    e.environmentData = &object.ev;
    e.formula = formula;
    return e;
}
Core::CoreEnvironment::CheckIn GenNorminiCheckIn(PlayingData* player, BlockObj& block, const Service::Formula& formula,
                                                 EnvironmentData& only) {
    Core::CoreEnvironment::CheckIn e(&block);
    e.playing = player;
    e.formula = formula;
    // Stores the row's address, so the row has to outlive the returned event.
    e.lockFocus = &only;
    return e;
}

}  // namespace EnvironmentManager
