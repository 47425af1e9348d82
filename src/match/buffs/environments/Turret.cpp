// A turret counts down, then fires once, as a cannon, a saw or a coil, at friend and foe. Stepping on it breaks it; striking
// it may set its spider bots free.
#include <algorithm>

#include "engine/Random.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/EnvironmentObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/environments/StartEnvironments.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/SpiderBots.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using ActionDataManager::After;
using namespace EnvironmentManager;
using Environment = Core::CoreEnvironment;

namespace {

using namespace EventService::CreateEvent;

// The drawn number is cast to this type and travels in the event as a plain integer, so all
// clients must agree on the order of the entries. A new entry also needs a wider draw in
// OnCalculateActive and a case in OnUpdateActive.
ENUM(TurretType, cannon, saw, tesla)

constexpr float starting = 1;  // second until it fires

// Null when no such object stands on the block; both end-of-turn handlers test for that before
// they go on.
EnvironmentObj* ObjectOn(const BlockObj& block, const EnvironmentData& row) {
    return block.EnvironmentInBlock.GetParentEnvironmentObj(row);
}

// Turns the sent block IDs back into blocks of this client's board. An ID that finds no block is
// dropped, so the result can be shorter than the list.
Blocks BlocksOf(const Service::Formula& list) {
    Blocks blocks;
    for (const auto& entry : list.GetFormulaDatas())
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) blocks.push_back(block);
    return blocks;
}

// ---- the client that ends the turn decides

void OnCalculateActive(const EnvironmentData& row, BlockObj& block, Service::Formula event) {
    using namespace BlockAreaSystem;
    // Drawn only while calculating. The result goes into the event, and OnUpdateActive reads it
    // there instead of drawing again, so all clients show the same weapon.
    const auto type = TurretType(engine::RandomWhole(0, 3));
    Service::Formula active(EventKey::blockID, block.ID);
    active.AddFormula(EventKey::Environment::Turret::turrettype, std::int32_t(type));
    // Only the cannon aims at a random block elsewhere; the other two work from the turret's own
    // block. If the cannon finds no block, nothing is added to the event, and OnUpdateActive then
    // finds no entry and shows nothing.
    BlockObj* focus = type == TurretType::cannon ? FindRandomOnceBlockAvalible(false, false) : &block;
    if (!focus) return;
    active.AddFormula("focus", focus->ID);
    // The coil asks for 8 random blocks and ignores the focus. Cannon and saw take the blocks
    // around the focus, which for the saw means around the turret itself.
    const Blocks targets =
        type == TurretType::tesla ? FindRandomOnceBlocksAvalible(8, false, false) : Filter_IgnoreRedZone(Around(*focus, -1, 1));
    Service::Formula positions;
    for (const BlockObj* target : targets) positions.AddFormula(std::to_string(target->ID), target->ID);
    active.AddFormula(EventKey::Environment::Turret::turretdmgpositions, positions);
    // The hits and the description of the show are built from the same targets and sent in the
    // same event, so what is seen matches what is hit.
    event.AddFormulas(Hit(block.EnvironmentInBlock.GetPlayerMaker(row), targets, row));
    event.AddFormula(EventKey::Environment::Turret::turretactive, active);
}

// ---- every client shows it fire, and applies its hits when that is over

struct Firing {
    // Copies of this struct are captured by delayed steps. The row and the block are held by
    // reference and must outlive the last of them; the turret is a Ref and is tested again when a
    // step runs.
    const EnvironmentData& row;
    engine::Ref<EnvironmentObj> turret;
    BlockObj& block;
    BlockObj* focus;  // where a cannon aims
    Blocks targets;

    void Play(std::string_view clip) const {
        if (turret) turret->look->Play(clip);
    }
    // One target after another.
    template <class Shot> float Each(float apart, Shot shot) const {
        // The first shot comes one gap after the start: with a gap of 0.15, shots fall at 1.15,
        // 1.3, 1.45 and so on. Each step captures its own copy of the Firing, because the one in
        // OnUpdateActive is gone by then.
        for (std::size_t i = 0; i < targets.size(); ++i)
            After(starting + apart * float(i + 1), [f = *this, i, shot] { shot(f, *f.targets[i]); });
        // The time of the last shot, or just the starting second when there are no targets.
        // Callers add the time that the end of their show needs.
        return starting + apart * float(targets.size());
    }
    // Shows the parts of this weapon, and starts it.
    void Begin(std::string_view part, std::string_view clip) const {
        // Uses the turret without a test, so it must run at once, after OnUpdateActive has made
        // sure that the turret exists, and not from a delayed step.
        turret->look->ShowDuration(0, false);
        turret->look->ShowPart("craft", false);
        turret->look->ShowPart("base", true);
        turret->look->ShowPart(part, true);
        Play(clip);
    }
};

// Returns the seconds that the event has to wait. With four targets the last shot falls at 1 + 4 *
// 0.15 = 1.6, and the result is 3.1. Without a known focus it doesn't turn, but still shoots.
float Cannon(const Firing& f) {
    f.Begin("cannon", "cannon_start");
    if (f.focus) f.turret->look->FocusDir(*f.focus);
    return 1.5f + f.Each(0.15f, [](const Firing& f, BlockObj& target) {
        f.Play("cannon_shoot");
        MatchView::Get().stage->Shoot(f.row.Formula()["cannon_bullet"].Text, f.block, target, {});
    });
}

// The saw strikes all its targets in one spin, so its time is fixed and doesn't grow with their
// number.
float Saw(const Firing& f) {
    f.Begin("saw", "saw_start");
    After(starting, [f] {
        f.Play("saw_spin");
        MatchView::Get().stage->PlaySound("sfx_meleeSword");
    });
    return 2.5f;
}

// With eight targets the last flash falls at 1 + 8 * 0.2 = 2.6, the spark part goes out at 2.8,
// and the event waits 4.6 seconds.
float Tesla(const Firing& f) {
    f.Begin("tesla", "tesla_start");
    After(starting, [f] { f.Play("tesla_idle"); });
    constexpr float apart = 0.2f;
    const float last = f.Each(apart, [](const Firing& f, BlockObj& target) {
        Stage& stage = *MatchView::Get().stage;
        // Turns to each target just before its flash. The turret may be missing by now, but the
        // sound and the effects on the board don't depend on it.
        if (f.turret) f.turret->look->FocusDir(target);
        stage.PlaySound("sfx_lighting");
        stage.DrawEffect("Eff_impactlight", target, 3);
        if (!target.Characters().empty()) stage.DrawEffect("Eff_ElectricShock", target, 3);
    });
    After(last + apart, [turret = f.turret] {
        if (turret) turret->look->ShowPart("spark", false);
    });
    return 2 + last;
}

// Plays back what OnCalculateActive decided and returns how long that takes, so that the event
// doesn't go on before the show is over.
float OnUpdateActive(const EnvironmentData& row, const Environment::Endturn& e) {
    EnvironmentObj* turret = ObjectOn(*e.block, row);
    const auto all = e.formula.GetFormulas(EventKey::Environment::Turret::turretactive);
    // One event can carry the entries of several turrets; each finds its own by the ID of the
    // block it stands on.
    const auto own =
        std::ranges::find_if(all, [&](const auto& entry) { return entry->SubFormula()[EventKey::blockID].ValueInt() == e.block->ID; });
    // No entry is the usual case while the turret still counts down. Zero means that there is
    // nothing to wait for.
    if (!turret || own == all.end()) return 0;
    const Service::Formula active = (*own)->SubFormula();
    const Firing firing{row, turret, *e.block, BlockObj::GetBlock(active["focus"].ValueInt()),
                        BlocksOf(active[EventKey::Environment::Turret::turretdmgpositions].SubFormula())};
    switch (TurretType(active[EventKey::Environment::Turret::turrettype].ValueInt())) {
        case TurretType::cannon: return Cannon(firing);
        case TurretType::saw: return Saw(firing);
        case TurretType::tesla: return Tesla(firing);
    }
    // Reached when the sent number matches none of the weapons: nothing is shown and nobody waits.
    return 0;
}

// ---- spider bots

void CalSplitBots(const EnvironmentData& row, Environment::Hit& e) {
    PlayingData* maker = e.block->EnvironmentInBlock.GetPlayerMaker(row);
    const ActionData* bots = ActionData::GetActionData(row.Formula()["actionID"].Text);
    // The passive is calculated from a base of 0, so bots come out only if it raises the maker's
    // value above or otherwise away from zero.
    if (!maker || !bots || PassiveManager::Calculate(PassiveAbility::SplitSpiderbot, 0, *maker) == 0) return;
    EnvironmentData* left = EnvironmentData::GetEnvironmentData(bots->Formula["environmentID"].Text);
    Service::Formula split("playermaker_iD", maker->userSeat());
    for (BlockObj* block : BlockAreaSystem::FindRandomOnceBlocksAvalible(2, true, true)) {
        split.AddFormula(EventKey::blockID, block->ID);
        // Both drawn blocks are recorded as landing places, but a bot is placed only on one
        // without characters and without a ward. On the other, the flight is still shown and
        // nothing stays behind.
        const bool isFree = block->Characters().empty() && !block->BlockStatusData.isHaveBlockAndEvirionmentEffect(BlockEffect::unWard);
        if (left && isFree) e.formula.AddFormula(EnvironmentsAdd(maker, *left, *block));
    }
    AddSplit(e.formula, row, *e.block, split);
}

// Reads the maker's seat and the landing blocks from the event that CalSplitBots filled, because a
// new random draw here would differ from client to client.
void ShowSplitBots(const EnvironmentData& row, const Environment::Hit& e) {
    const ActionData* bots = ActionData::GetActionData(row.Formula()["actionID"].Text);
    const Service::Formula split = SplitOf(e.formula, row, *e.block);
    PlayingData* maker = PlayingData::OfSeat(split[EventKey::Environment::playermaker_iD].ValueInt());
    if (!bots || !maker) return;
    Blocks landing;
    for (const auto& entry : split.GetFormulas(EventKey::blockID))
        if (BlockObj* block = BlockObj::GetBlock(entry->ValueInt())) landing.push_back(block);
    SpiderBots::Send(bots->Model, *maker, *e.block, landing, true);
}

// The calculate handlers put results into the event; the caster handlers show them. The handlers
// keep a pointer to the row, so the row must live as long as they do.
void turret(EnvironmentData& row) {
    row.calculate.Environment.OnHit = [row = &row](Environment::Hit& e) { CalSplitBots(*row, e); };
    row.calculate.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) {
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
    };
    row.calculate.Environment.OnEndturn = [row = &row](Environment::Endturn& e) {
        TimeOut(Core::Call::calculate, *row, *e.block, e.formula, [&] {
            // The turret is looked up again before it fires, so that one no longer on the block
            // adds neither hits nor a show.
            if (ObjectOn(*e.block, *row)) OnCalculateActive(*row, *e.block, e.formula);
        });
    };
    row.caster.Environment.OnCreating = [row = &row](Environment::Creating& e) {
        InitTimeOut(*row, *e.block);
        const PlayingData* maker = e.environmentObj ? e.environmentObj->playerMaker() : nullptr;
        // A maker is found only through the object, so a maker that isn't null also proves that
        // the object can be used here.
        if (maker && PassiveManager::isHave(PassiveAbility::SplitSpiderbot, *maker)) e.environmentObj->look->ShowPart("bots", true);
    };
    row.caster.Environment.OnHit = [row = &row](Environment::Hit& e) {
        ShowSplitBots(*row, e);
        DestoryOnHitAction(*row, e);
    };
    row.caster.Environment.OnCheckIn = [](Environment::CheckIn& e) {
        e.block->board.OnHit(e.block, BlockManager::HitType::hit, false);
        MatchView::Get().stage->DrawEffect("Eff_ElectricShock", *e.block, 3);
    };
    EnvironmentManager::GoWhenOpened(row);
    row.caster.Environment.OnEndturn = [row = &row](Environment::Endturn& e) {
        TimeOut(Core::Call::caster, *row, *e.block, e.formula);
        // Other handlers may have asked for a longer wait in the same event; the longest one wins.
        e.waitting = std::max(e.waitting, OnUpdateActive(*row, e));
    };
}

}  // namespace

void StartTurret() { AddBinder(CallEffect::turretmachine, turret); }
