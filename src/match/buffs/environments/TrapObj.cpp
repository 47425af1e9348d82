/*
 * Decides what a trap does when it goes off, then plays it. The calculate hooks build a
 * Calculation, which writes its results into the event as entries marked with the trap's kind and
 * block. The caster hooks lead to OnTrigger, which starts a Burst that reads those entries back
 * and shows them on timers, so the entries must be there first. KindOf joins the two halves for
 * each kind. The first trigger owns the burst; later ones only wait for it. The trap's removal is
 * added by the callback that the burst runs when it finishes.
 */
#include "match/buffs/environments/TrapObj.h"

#include <algorithm>
#include <map>

#include "engine/Guarded.h"
#include "engine/Random.h"
#include "match/board/BlockAreaSystem.h"
#include "match/board/BlockManager.h"
#include "match/board/EnvironmentManager.h"
#include "match/board/WinnerObj.h"
#include "match/buffs/PassiveManager.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/RampageManager.h"
#include "match/effects/ActionDataManager.h"
#include "match/event/ChooseGround.h"
#include "match/event/EventKey.h"
#include "match/event/EventOrder.h"
#include "match/event/EventService.h"
#include "match/event/Walk.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace EventService::CreateEvent;
using EventRenderManager::Walk::WalkPackage;

namespace {

// Seconds until it shows itself, and from then until it bursts, as the clip "trigger" does.
constexpr float wait_trigger = 0.2f, wait_boom = 0.85f;

// The player who placed it: known from its entry or, when it goes off as it is placed, from the event.
PlayingData* MakerOf(const EnvironmentData& row, const BlockObj& block, const Service::Formula& event) {
    // The entry on the block comes first; the event is asked only if that knows no maker. The
    // result is null if neither does, and callers have to allow for that.
    if (PlayingData* maker = block.EnvironmentInBlock.GetPlayerMaker(row)) return maker;
    return event[EventKey::Environment::playermaker_iD].isHave
               ? PlayingData::OfSeat(event[EventKey::Environment::playermaker_iD].ValueInt())
               : nullptr;
}

// The results of one trap, among those that the same event sets off.
class Outcome {
public:
    Outcome(const EnvironmentData& row, const BlockObj& at, const Service::Formula& e)
        : option(core::NameOf(TrapObj::GetTrapOption(row))), block(at), event(e) {}

    // The tag names the kind and the argument the block. If prisons on blocks 12 and 15 go off in
    // one event, both add entries under the same name and tag, and only the argument keeps them
    // apart. The entry is returned so that a caller can add more arguments.
    Service::FormulaData& Add(std::string_view name, std::int32_t value) {
        return event.AddFormula(name, value).SetTag(option).AddArg("trap", block.ID);
    }
    template <class Do> void ForEach(std::string_view name, Do act) const {
        for (const auto& entry : event.GetFormulas(name, option))
            if (entry->GetArg("trap").Int() == block.ID) act(*entry);
    }

private:
    std::string option;
    // Only a reference, so an Outcome must not outlive its block. Those in this document are used
    // within one decision or one callback.
    const BlockObj& block;
    Service::Formula event;
};

// A row without two numbers under the key has no area at all.
Blocks Rings(const BlockObj& middle, const EnvironmentData& row, std::string_view key) {
    const std::vector<double>& range = row.Formula()[key].Range();
    return range.size() < 2
               ? Blocks()
               : BlockAreaSystem::Filter_IgnoreRedZone(BlockAreaSystem::Around(middle, std::int32_t(range[0]), std::int32_t(range[1])));
}

// The players there once the walk that sets it off is over. A player who strikes it from afar stays where they are.
std::vector<PlayingData*> PlayersOn(const Blocks& blocks, const Core::CoreEnvironment::CheckIn& e) {
    std::vector<PlayingData*> players = BlockAreaSystem::PlayersOn(blocks);
    if (!e.playing || e.playing->block() != e.block) return players;
    // The one who walked in is taken out first and put back only if the trap's own block is among
    // the blocks. So they aren't counted where the walk came from, nor twice; and if the area
    // leaves out the middle, they aren't hit.
    std::erase(players, e.playing);
    if (BlockAreaSystem::isHaveBlock(e.block, blocks)) players.push_back(e.playing);
    return players;
}

// ---- deciding

struct Calculation {
    // The order of the members matters: maker, victims and outcome are initialised from row and e,
    // so these two must stay first.
    EnvironmentData& row;
    Core::CoreEnvironment::CheckIn& e;
    PlayingData* maker = MakerOf(row, *e.block, e.formula);
    // If nobody entered, because the trap was set off by its block opening for example, everyone
    // standing on the block is a victim.
    std::vector<PlayingData*> victims = e.playing ? std::vector{e.playing} : BlockAreaSystem::PlayersOn({e.block});
    Outcome outcome{row, *e.block, e.formula};

    void Hurt(const std::vector<PlayingData*>& players) {
        for (PlayingData* hit : players) e.formula.AddFormula(Hit(maker, *hit, row));
    }

    void landmine() { Hurt(victims); }

    void tnt() {
        const Blocks bursting = Rings(*e.block, row, "damgearea");
        // These entries are for BreakBlocks, which opens the blocks later. The damage is separate
        // and goes straight into the event.
        for (const BlockObj* block : bursting) outcome.Add(EventKey::blockID, block->ID);
        Hurt(PlayersOn(bursting, e));
    }

    void prison() {
        const BuffData* buff = BuffData::GetBuffDataData(row.Formula()["buffID"].Text);
        for (PlayingData* caught : victims) {
            // The player is noted as caught even if the row's buff isn't known, so Shut still
            // reveals them.
            outcome.Add(EventKey::playerID, caught->userSeat());
            if (buff) e.formula.AddFormula(AddBuff(maker, *caught, *buff));
        }
    }

    void split() {
        const std::int32_t count = row.Formula()["splitcount"].ValueInt();
        // A row without shots does nothing at all: even the victims on the block aren't hurt. It
        // also keeps a negative count from becoming a huge size below.
        if (count < 1) return;
        Blocks around = Rings(*e.block, row, "range");
        BlockAreaSystem::Shuffle(around);
        // Cutting a shuffled list picks random blocks without repeating one. With a count of 4 and
        // only 3 blocks around, there are 3 shots.
        around.resize(std::min(around.size(), std::size_t(count)));
        Hurt(victims);
        // The player who set it off has been hurt as a victim already and may still be listed on a
        // block nearby, so the shots skip them.
        for (BlockObj* block : around) {
            for (PlayingData* hit : BlockAreaSystem::PlayersOn({block}))
                if (hit != e.playing) Hurt({hit});
            // The entry is named after the row's own ID, and Shoot has to ask for the same name.
            outcome.Add(row.ID, block->ID);
            if (EnvironmentData* fire = EnvironmentData::Firewall();
                fire && maker && PassiveManager::isHave(PassiveAbility::FireSplit, *maker))
                e.formula.AddFormula(EnvironmentsAdd(maker, *fire, *block));
        }
    }

    void sping() {
        const std::vector<double>& range = row.Formula()["range"].Range();
        Blocks landing = BlockAreaSystem::Filter_CanMove(Rings(*e.block, row, "range"));
        // If nowhere in the ring can be entered, everything from the trap's block outwards is
        // tried: a range of 2 to 3 becomes 0 to 3.
        if (landing.empty() && range.size() > 1)
            landing = BlockAreaSystem::Filter_CanMove(BlockAreaSystem::Around(*e.block, 0, std::int32_t(range[1])));
        for (const PlayingData* thrown : victims) {
            const BlockObj* target = Target(landing);
            // A player without a landing block gets -1, which Throw shows as a jump in place.
            outcome.Add(EventKey::Environment::Trap::moveto, target ? target->ID : -1).AddArg(EventKey::playerID, thrown->userSeat());
            if (target) LoseFlag(*target);
        }
    }
    // Null: the player only jumps in place.
    BlockObj* Target(const Blocks& landing) {
        BlockObj* target = engine::AnyOf(landing);
        bool isFake = false;
        // The debug setting works for one throw, as reading it also switches it off. A "toBlock"
        // of -1 finds no block and leaves the random choice as it was.
        if (std::exchange(row.debug.isDebug, false)) {
            if (BlockObj* fixed = BlockObj::GetBlock(row.debug.Formula["toBlock"].ValueInt())) target = fixed;
            isFake = row.debug.Formula["fixFake"].Status;
        }
        // Another spring there catches one of the thrown players, and no more.
        if (EnvironmentObj* there = target ? target->EnvironmentInBlock.GetParentEnvironmentObj(row) : nullptr) {
            // The first player sent to that spring marks it and flies; a second one sent there
            // finds it marked and only jumps in place. A throw that is already fake doesn't use up
            // the mark, since the test stops before it.
            TrapObj* trap = TrapObj::Of(there);
            isFake = isFake || !trap || std::exchange(trap->isJumped, true);
        }
        return isFake ? nullptr : target;
    }
    // Called only for a throw that has a landing block: a player who jumps in place keeps the flag
    // they took.
    void LoseFlag(const BlockObj& target) {
        if (e.formula[EventKey::flag].isHave && e.playing && e.playing->isSelf()) MatchEvent::Save("flagmissing");
        if (&target == WinnerObj::BlockFlag()) MatchEvent::Save("flaglucky");
        if (const EnvironmentData* flag = EnvironmentData::FlagWinner()) flag->callfunc("clear");
    }
};

}  // namespace

// Null for no object, for one without a part, and for one whose part isn't a trap.
TrapObj* TrapObj::Of(EnvironmentObj* object) { return object ? dynamic_cast<TrapObj*>(object->part.get()) : nullptr; }
// Landmine is the fallback for a row that gives no option.
TrapOption TrapObj::GetTrapOption(const EnvironmentData& row) { return row.Formula()["trapoption"].Enum(TrapOption::landmine); }

// ---- bursting

// It runs on its own: its callbacks come even if the trap is gone by then.
struct TrapObj::Burst {
    // Row and block are plain references and must outlive the timers. The players are held by
    // references that can turn empty, so they are checked before use.
    EnvironmentData& row;
    BlockObj& block;
    Service::Formula event;
    engine::Ref<PlayingData> entered, maker;
    // Shared with the check-in that set the trap off. Throw sets it, so the check-in can tell that
    // the player has been sent elsewhere.
    std::shared_ptr<bool> isThrownOn;
    std::string key;
    std::vector<std::function<void()>> finishes;
    // Tells a late trigger that there is nothing left to wait for.
    bool isOver = false;

    void Finish() { engine::RunEach(finishes); }
    // What each kind shows.
    void Explode(EnvironmentObj*) {}
    void BreakBlocks(EnvironmentObj*);
    void Shut(EnvironmentObj*);
    void Shoot(EnvironmentObj*);
    void Throw(EnvironmentObj*);
};

// Everything that defines a kind of trap.
struct TrapObj::Kind {
    void (Calculation::*decide)();         // its results
    void (Burst::*boom)(EnvironmentObj*);  // what it shows
    float wait_afterboom;                  // seconds until that is over, and the event's results are applied
};

const TrapObj::Kind& TrapObj::KindOf(const EnvironmentData& row) {
    // Built once, at the first call. The lookup below throws for an option that isn't listed, so a
    // new kind of trap needs its line here.
    static const std::map<TrapOption, Kind> kinds{
        {TrapOption::landmine, {&Calculation::landmine, &Burst::Explode, 0.12f}},  // the blow comes with the blast
        {TrapOption::split, {&Calculation::split, &Burst::Shoot, 0.42f}},          // its shots have landed
        {TrapOption::sping, {&Calculation::sping, &Burst::Throw, 0.7f}},           // as long as the clip "sping"
        {TrapOption::prison, {&Calculation::prison, &Burst::Shut, 0.45f}},
        {TrapOption::tnt, {&Calculation::tnt, &Burst::BreakBlocks, 0.45f}},
    };
    return kinds.at(GetTrapOption(row));
}

void TrapObj::CalculateOption(EnvironmentData& row, Core::CoreEnvironment::CheckIn& e) {
    // A trap that has gone off already decides nothing more, or its results would be added a
    // second time. With no trap object on the block yet, the decision still goes ahead.
    if (const TrapObj* trap = Of(e.block->EnvironmentInBlock.GetParentEnvironmentObj(row)); trap && trap->IsTriged()) return;
    Calculation calculation{row, e};
    (calculation.*KindOf(row).decide)();
}

void TrapObj::OnTrigger(const Core::CoreEnvironment::CheckIn& e, std::function<void()> finish) {
    // Only the first call starts a burst. A later one finishes at once if the burst is over, and
    // otherwise joins those waiting. The burst is always set by then, because the first call makes
    // it.
    if (std::exchange(isTrigger, true)) {
        if (burst->isOver) return finish();
        return burst->finishes.push_back(std::move(finish));
    }
    object.isIndestructible = true;  // until it is over, whatever becomes of its entry
    PlayingData* maker = MakerOf(object.ev, object.block, e.formula);
    burst = std::make_shared<Burst>(Burst{
        .row = object.ev, .block = object.block, .event = e.formula, .entered = e.playing, .maker = maker, .isThrownOn = e.isThrownOn});
    // The instance's ID is read now, while the entry is still on the block. It keeps the walks of
    // different traps of one row apart.
    burst->key = object.ev.ID + "_sping" + object.block.EnvironmentInBlock.GetinstanceID(object.ev);
    burst->finishes.push_back(std::move(finish));
    if (maker && e.playing && e.playing->isSelf()) MatchEvent::Save("betrapped");
    if (!isIgnoreStopAnimAwake) object.look->StopPlay();

    const engine::Ref<EnvironmentObj> trap = &object;
    // Every step holds the burst itself but only a reference to the trap, so each must expect a
    // null object and can still rely on the burst.
    const auto at = [trap, b = burst](float seconds, auto act) {
        ActionDataManager::After(seconds, [trap, b, act] { act(*b, trap.Get()); });
    };
    at(wait_trigger, [](Burst&, EnvironmentObj* object) {
        if (!object) return;
        Of(object)->Unhide();
        object->look->Play("trigger");
    });
    at(wait_trigger + wait_boom, [](Burst& b, EnvironmentObj* object) { (b.*KindOf(b.row).boom)(object); });
    // Counted from the trigger, a landmine is over after 0.2 + 0.85 + 0.12 = 1.17 seconds and a
    // spring after 1.75.
    at(wait_trigger + wait_boom + KindOf(object.ev).wait_afterboom, [](Burst& b, EnvironmentObj* object) {
        // Makers get no credit for walking into their own trap, and nobody does if either player
        // is gone by now.
        if (b.maker && b.entered && b.maker.Get() != b.entered.Get())
            RampageManager::SaveRampage(RampageType::Trap, *b.maker, &b.block, b.entered.Get());
        // Set before the waiting callbacks run: a trigger that comes from one of them then
        // finishes at once, instead of adding to the list while it is being run.
        b.isOver = true;
        if (object) object->isIndestructible = false;
        b.Finish();
        b.block.OnUpdate();
    });
}

// The caught players are revealed even if the trap's object is gone, since their seats come from
// the event.
void TrapObj::Burst::Shut(EnvironmentObj* object) {
    if (object) object->look->Play("shut");
    Outcome(row, block, event).ForEach(EventKey::playerID, [](const Service::FormulaData& entry) {
        if (const PlayingData* caught = PlayingData::OfSeat(entry.ValueInt()); caught && caught->character())
            caught->character()->OnHide(false);
    });
}

void TrapObj::Burst::Shoot(EnvironmentObj*) {
    // The flag is passed on and set in one step, so the first shot that finds its block makes the
    // sound and the rest are silent.
    bool isMute = false;  // one sound is enough
    Outcome(row, block, event).ForEach(row.ID, [&](const Service::FormulaData& entry) {
        if (BlockObj* to = BlockObj::GetBlock(entry.ValueInt()))
            MatchView::Get().stage->Shoot("Eff_firesplit", block, *to, {}, std::exchange(isMute, true));
    });
}

void TrapObj::Burst::BreakBlocks(EnvironmentObj*) {
    // Those who wait are released at the blast and not 0.45 seconds later, and before the blocks
    // around are opened.
    Finish();
    // One client opens the blocks for everybody; otherwise each client would start its own
    // opening.
    if (!PlayingSetting::IsHost()) return;
    Blocks bursting;
    Outcome(row, block, event).ForEach(EventKey::blockID, [&](const Service::FormulaData& entry) {
        if (BlockObj* to = BlockObj::GetBlock(entry.ValueInt()); to && to->BlockStatusData.isCanOpen()) bursting.push_back(to);
    });
    EventRenderManager::ChooseGround::NpcOpenBlock(bursting, maker.Get(), Service::Formula(EventKey::waiting, 0.1), true);
}

void TrapObj::Burst::Throw(EnvironmentObj* object) {
    *isThrownOn = true;
    block.board.OnHit(&block, BlockManager::HitType::hit, false);
    // Plays at the start of a throw and again when the walk ends. The trap may have gone in
    // between, so it is checked each time.
    const auto spring = [trap = engine::Ref<EnvironmentObj>(object)] {
        if (!trap) return;
        trap->ShowBody(true);
        trap->look->Play("sping");
    };
    Outcome(row, block, event).ForEach(EventKey::Environment::Trap::moveto, [&](const Service::FormulaData& entry) {
        PlayingData* thrown = PlayingData::OfSeat(entry.GetArg(EventKey::playerID).Int());
        if (!thrown || !thrown->character()) return;
        MatchView::Get().stage->DrawEffectOn("Eff_windup", *thrown, 3);
        spring();
        WalkPackage walk{.playing = thrown, .targetBlock = BlockObj::GetBlock(entry.ValueInt()), .walk = WalkType::sping};
        // With no landing block the walk leads to where the player already stands. It is only
        // displayed here and gets neither an ID nor a callback.
        if (!walk.targetBlock) {
            walk.targetBlock = thrown->block();
            return EventRenderManager::Walk::WalkingLocalDisplay(walk);
        }
        // The seat is added because one trap can throw several players, and their walks need
        // different IDs: seat 2 gets the key followed by "-2".
        walk.ID = key + '-' + std::to_string(thrown->userSeat());
        walk.callback = spring;
        EventRenderManager::Walk::DiractWalking(walk);
    });
}

void TrapObj::Unhide() {
    object.Unhide();
    if (!isIgnoreStopAnimAwake) object.look->StopPlay();
}
void TrapObj::FixAwake() {
    // This has to be set before Unhide, which would otherwise stop the animation. It also keeps a
    // later trigger from stopping the clip "awake".
    isIgnoreStopAnimAwake = true;
    Unhide();
    object.look->Play("awake");
}

// ---- the hooks

namespace {

using namespace EnvironmentManager;
using Environment = Core::CoreEnvironment;

void CheckIn(EnvironmentData& row, Environment::CheckIn& e) {
    // The check-in is held until done is called, which may be after the timers. So the callback
    // keeps its own copies of what it needs and doesn't touch e.
    const auto finish = [row = &row, block = e.block, event = e.formula, done = e.Hold()] {
        // The captured event is const inside the lambda, so the entry is added through a fresh
        // handle to the same event.
        Service::Formula(event).AddFormula(EnvironmentsDes(*row, *block, nullptr));
        done();
    };
    // Without a trap object there is nothing to show, but the entry must still be removed and the
    // check-in released.
    if (TrapObj* trap = TrapObj::Of(e.block->EnvironmentInBlock.GetParentEnvironmentObj(row))) trap->OnTrigger(e, finish);
    else finish();
}

// Set off by a blow, or when its block opens.
void SetOff(EnvironmentData& row, PlayingData* player, BlockObj& block, const Service::Formula& event) {
    if (!TrapObj::Of(block.EnvironmentInBlock.GetParentEnvironmentObj(row))) return;
    // A blow or an opening is dressed up as a check-in, so it takes the same path as a player who
    // walks in. CheckIn has to take its hold between Begin and End.
    Environment::CheckIn e = GenNorminiCheckIn(player, block, event, row);
    e.Begin(EventOrder::Until([row = &row, &block] { block.EnvironmentInBlock.OnPlayingDes(*row); }));
    CheckIn(row, e);
    e.End();
}

void trap(EnvironmentData& row) {
    // Only the presence of these keys counts, not their values.
    const bool isOpening = row.Formula()["openblockactive"].isHave, isFalling = row.Formula()["hitactive"].isHave;
    const auto cal = [row = &row](PlayingData* player, BlockObj& block, const Service::Formula& event) {
        Environment::CheckIn e = GenNorminiCheckIn(player, block, event, *row);
        TrapObj::CalculateOption(*row, e);
    };
    row.debug.Formula = Service::Formula("toBlock", -1);
    row.debug.Formula.AddFormula("fixFake", false);

    row.calculate.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) { TrapObj::CalculateOption(*row, e); };
    if (isOpening) row.calculate.Environment.OnOpenBlock = [cal](Environment::OpenBlock& e) { cal(nullptr, *e.block, e.formula); };
    if (isFalling)
        row.calculate.Environment.OnHit = [cal, row = &row](Environment::Hit& e) {
            // The caster hook tests the same condition, so a blow that sets the trap off there has
            // had its results decided here.
            if (isCanDestoryOnHitAction(*row, e.action)) cal(e.playing, *e.block, e.formula);
        };

    row.caster.Environment.OnCreating = [](Environment::Creating& e) {
        if (!e.environmentObj) return;
        // The part is what makes the object a trap: without it OnTrigger is never reached and
        // SetOff does nothing.
        e.environmentObj->part = std::make_unique<TrapObj>(*e.environmentObj);
        e.environmentObj->ShowBody(e.environmentObj->isOwner() || e.environmentObj->isSight());
    };
    row.caster.Environment.OnCheckIn = [row = &row](Environment::CheckIn& e) { CheckIn(*row, e); };
    // A trap without "hitactive" is simply removed by a fitting blow; one with it bursts instead.
    row.caster.Environment.OnHit = [isFalling, row = &row](Environment::Hit& e) {
        if (!isFalling) DestoryOnHitAction(*row, e);
        else if (isCanDestoryOnHitAction(*row, e.action)) SetOff(*row, e.playing, *e.block, e.formula);
    };
    row.caster.Environment.OnOpenBlock = [isOpening, row = &row](Environment::OpenBlock& e) {
        if (isOpening) SetOff(*row, nullptr, *e.block, e.formula);
        // The entry goes whether or not the trap bursts. A burst that has begun plays on, since
        // OnTrigger made the object indestructible until it is over.
        e.formula.AddFormula(EnvironmentsDes(*row, *e.block, nullptr));
    };
}

}  // namespace

void StartTraps() { AddBinder(CallEffect::trap, trap); }
