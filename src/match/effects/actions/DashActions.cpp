// The acting player is the missile, who dashes, flashes or flies over the board, or is carried away by wings.
#include <algorithm>

#include "engine/Random.h"
#include "foundation/time/Timmer.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventKey.h"
#include "match/event/EventService.h"
#include "match/event/TakeAction.h"
#include "match/event/Walk.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

using EventRenderManager::TakeAction::PlayingID;
using EventRenderManager::Walk::DiractWalking;
using EventRenderManager::Walk::WalkingLocalDisplay;

// Works on its own copy, so the caller's list stays as it was.
Blocks Without(Blocks blocks, std::initializer_list<const BlockObj*> these) {
    std::erase_if(blocks, [&](const BlockObj* b) { return std::ranges::count(these, b) > 0; });
    return blocks;
}
void AimAtFreeBlocks(Core::CoreAction::ActionDir& e) { e.blocks = BlockAreaSystem::Filter_CanMove(e.blocks); }

// ---- the strike: there, and with "backward" home again

void CalMoreTargets(ActionData& row, Core::CoreAction::Creating& e) {
    // FurySting strikes the blocks in the direction of the dash. The start is left out, and so is
    // the target, which the ordinary hit already covers.
    if (PassiveManager::isHave(PassiveAbility::FurySting, *e.playing)) {
        const Blocks way = BlockAreaSystem::Filter_NearestSorting(*e.begin, BlockAreaSystem::Diraction(*e.begin, *e.target));
        HitBlocks(row, *e.playing, Without(way, {e.begin, e.target}), "multitarget", e.formula);
    }
    if (PassiveManager::isHave(PassiveAbility::SplashDagger, *e.playing)) {
        // SplashDagger strikes random neighbours of the target, but not the block the player came
        // from. If the passive gives 2 and 5 neighbours are left, 2 are struck; if it gives 8, all
        // 5 are, since the smaller number keeps resize from adding null blocks.
        Blocks near = Without(BlockAreaSystem::Around(*e.target, 0, 1), {e.begin});
        BlockAreaSystem::Shuffle(near);
        near.resize(std::min(near.size(), std::size_t(PassiveManager::Calculate(PassiveAbility::SplashDagger, 0, *e.playing))));
        HitBlocks(row, *e.playing, near, "multitarget", e.formula);
    }
}

// A strike while it is shown. With "backward" the player is home again at its end, whatever happens meanwhile.
class StrikeShow : public std::enable_shared_from_this<StrikeShow> {
public:
    // Copies the event but only refers to the row, which therefore has to outlive the show. In
    // debug mode "backward" is read from the debug formula instead of the row's own.
    StrikeShow(const ActionData& r, const Core::CoreAction::Creating& e)
        : row(r),
          player(e.playing),
          begin(e.begin),
          target(e.target),
          event(e.formula),
          isBackward((r.debug.isDebug ? r.debug.Formula : r.Formula)["backward"].Status) {}

    // Needs an object held by a shared_ptr, as shared_from_this throws otherwise. The callbacks
    // set up here each hold a copy of it, which keeps the show alive until the last one is gone.
    void Play(std::function<void()> done) {
        const auto self = shared_from_this();
        // With "backward" the dash is purely shown and starts at once. Otherwise the player really
        // walks to the target, and Dash follows as the callback of that walk.
        if (isBackward) Dash();
        else
            DiractWalking({.ID = PlayingID() + "-strike",
                           .playing = player.Get(),
                           .targetBlock = target.Get(),
                           .anim = Anim(),
                           .walk = Walk(),
                           .callback = [self] { self->Dash(); }});
        // The blow hangs on the animation's cue, not on the end of the dash.
        Striker().look->WaitForCue(std::int32_t(Anim()), "hit", [self] { self->Blow(); });
        const Service::FormulaData& time = row.Formula["waittingtime"];
        // This timer ends the show even if the cue or a callback never comes. End runs before
        // done, so the player is home before the event goes on. Without a "waittingtime" entry it
        // takes 1.25 seconds.
        After(time.isHave ? float(time.Value) : 1.25f, [self, done = std::move(done)] {
            self->End();
            done();
        });
    }

private:
    // Dereferences without asking, so the steps that run later call IsHere first.
    CharacterObj& Striker() const { return *player->character(); }
    // Asked again at each later step, because player, character or blocks may have gone since the
    // strike began.
    bool IsHere() const { return player && player->character() && player->character()->isReady() && begin && target; }
    AnimState Anim() const { return row.Formula["walkanim"].Enum(AnimState::none); }
    WalkType Walk() const { return row.Formula["warp"].Status ? WalkType::forcemove : WalkType::strike; }

    void Dash() {
        // After End, a late walking callback must not send the player off again, as nothing would
        // bring them back.
        if (!IsHere() || isOver) return;
        Striker().OnUnHideAlways(true);
        if (!isBackward) return;
        // From here until Return, the character is checked out of the start block and, with
        // isCheckIn off, isn't checked in at the target. The flag tells Return and End that there
        // is something to undo.
        isAway = true;
        begin->CheckOut_Character(Striker(), true);
        WalkingLocalDisplay({.playing = player.Get(), .targetBlock = target.Get(), .anim = Anim(), .walk = Walk(), .isCheckIn = false});
    }

    void Blow() {
        if (!IsHere()) return;
        const float apart = 0.1f;  // seconds
        float later = 0;
        // The delay grows before it is used, so the further targets follow after 0.1, 0.2 and 0.3
        // seconds.
        for (BlockObj* block : BlocksOf(event["multitarget"]))
            After(later += apart, [model = row.Model, at = engine::Ref(block)] {
                if (at) MatchView::Get().stage->DrawEffect(model, *at, 5);
            });
        // The way home starts when the effect at the target is done; if that takes longer than the
        // show, End calls Return instead.
        MatchView::Get().stage->ShowAction({.model = row.Model, .under = target.Get()}, [self = shared_from_this()] { self->Return(); });
    }

    void Return() {
        if (!IsHere()) return;
        // A strike without "backward" stays at the target, so only the forced visibility is taken
        // back.
        if (!isAway) return Striker().OnUnHideAlways(false);
        // Cleared before the move, so that a second call, from End or from a late effect, doesn't
        // bring the player home twice.
        isAway = false;
        // The smoke at home depends on whether the player's effects are shown; the smoke at the
        // target does not.
        if (player->isShowEffect()) MatchView::Get().stage->DrawEffect("Eff_SmokeCon", *begin, 3);
        MatchView::Get().stage->DrawEffect("Eff_SmokeCon", *target, 3);
        WalkingLocalDisplay({.playing = player.Get(), .targetBlock = begin.Get(), .walk = WalkType::warp, .isCheckIn = false});
        // The counterpart of the check-out in Dash. The warp above leaves the check-in out, so
        // without this line the character would be home to the eye but not on the block.
        begin->CheckIn_Character(Striker(), false);
        MatchView::Get().stage->DrawEffectOn(row.Model + "/backward", *player, 1.5f);
        Striker().OnUnHideAlways(false);
    }

    // Brings the player home if they are still away; if Return has already run, only the
    // visibility is reset once more.
    void End() {
        isOver = true;
        if (isAway) Return();
        else if (IsHere()) Striker().OnUnHideAlways(false);
    }

    const ActionData& row;
    const engine::Ref<PlayingData> player;
    const engine::Ref<BlockObj> begin, target;
    const Service::Formula event;
    const bool isBackward;
    bool isAway = false, isOver = false;
};

void rush(ActionData& a) {
    // The debug counterpart of the row's "backward", off unless it is changed there.
    a.debug.Formula = Service::Formula("backward", false);
    HitForDamage(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalMoreTargets(*row, e); };
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        AimAtFreeBlocks(e);
        // Blocks with a winner's flag can't be aimed at, even if they are free to move to.
        std::erase_if(e.blocks, [](const BlockObj* b) { return b->BlockStatusData.isFlagWinner(); });
    };
    // The shared pointer made here is dropped at once; from then on the callbacks alone keep the
    // show alive.
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { std::make_shared<StrikeShow>(*row, e)->Play(e.Hold()); };
}

// ---- flashes over blocks around the target, too fast to be seen on any of them

void CalFlashes(ActionData& row, Core::CoreAction::Creating& e) {
    const std::vector<double>& range = row.Formula["range"].Range();
    // Both ends of the range are needed, so a shorter list means no flashes at all, just the
    // ordinary hit.
    if (range.size() < 2) return;
    Blocks ring = BlockAreaSystem::Around(*e.target, std::int32_t(range[0]), std::int32_t(range[1]));
    BlockAreaSystem::Shuffle(ring);
    // A negative count is raised to 0 first: cast directly, -1 would become a huge number and keep
    // the whole ring. With 8 blocks and a count of 3, 3 random ones remain.
    ring.resize(std::min(ring.size(), std::size_t(std::max(row.Formula["count"].ValueInt(), 0))));
    for (const BlockObj* block : ring) {
        for (PlayingData* hit : BlockAreaSystem::PlayersOn({BlockObj::GetBlock(block->ID)}))
            if (hit != e.playing && EventService::isCanAction(e.playing, *hit, &row))
                e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, row));
        // Recorded for empty blocks, too, because the player flashes over them as well. The row's
        // ID as tag is what PlayFlashes uses to find these entries again.
        e.formula.AddFormula(EventKey::blockID, block->ID).SetTag(row.ID);
    }
}

void PlayFlashes(const ActionData& row, Core::CoreAction::Creating& e) {
    constexpr float apart = 0.2f;  // seconds
    // Moves only the character's look. A null block means "back to where the character really is",
    // as does a block that has gone by then.
    const auto flash = [hero = engine::Ref(e.playing->character())](BlockObj* at, float later, const std::string& effect) {
        After(later, [hero, at = engine::Ref(at), effect] {
            BlockObj* there = at ? at.Get() : hero ? hero->block() : nullptr;
            if (!hero || !there) return;
            hero->look->Stand(*there);
            if (!effect.empty()) MatchView::Get().stage->DrawEffect(effect, *there, 5);
        });
    };
    float later = 0;
    // With three entries the flashes come after 0.2, 0.4 and 0.6 seconds.
    for (const auto& entry : e.formula.GetFormulas(EventKey::blockID, row.ID))
        flash(BlockObj::GetBlock(entry->ValueInt()), later += apart, row.Formula["effectHit"].Text);
    // Puts the look back on the character's own block one step after the last flash, at 0.8
    // seconds for three of them. Without flashes it never left, so there is nothing to do.
    if (later > 0) flash(nullptr, later + apart, {});
    MatchView::Get().stage->DrawEffectOn("Eff_speedtrail", *e.playing, 3);
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = e.target}, e.Hold());
}

void sonicstrike(ActionData& a) {
    HitForDamage(a);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalFlashes(*row, e); };
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        // Before the filter, so that blocks added by the larger area are filtered, too.
        GrowArea(e, PassiveAbility::SonicStrikeArea);
        e.blocks = BlockAreaSystem::Filter_CanOpen(e.blocks);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayFlashes(*row, e); };
}

// ---- the rocket hurts nobody, unless a charged landslide comes down with it

void CalLandslide(ActionData& row, Core::CoreAction::Creating& e) {
    // Without a charge the event stays without a "landslide" entry, and the landing shows nothing
    // extra.
    if (!PassiveManager::Charge::UseCharge(PassiveAbility::SpeedDashLandslide, *e.playing)) return;
    const Blocks ring = Without(BlockAreaSystem::Around(*e.target, 0, 1), {e.begin});  // the player has left that block by then
    HitBlocks(row, *e.playing, ring, "landslide", e.formula);
    // BeetleBump is asked anew for each player on the ring, and stuns on any result other than 0.
    for (PlayingData* hit : BlockAreaSystem::PlayersOn(ring))
        if (PassiveManager::Calculate(PassiveAbility::BeetleBump, 0, *e.playing) != 0)
            GiveBuff(e.formula, e.playing, *hit, BuffData::Find(BuffEffect::stun));
}

// Shakes the blocks that CalLandslide stored, so what is seen matches what was hit.
void PlayLandslide(const ActionData& row, BlockObj& target, const Service::Formula& event) {
    MatchView::Get().stage->DrawEffect(row.Formula["casterlandslide"].Text, target, 5);
    for (BlockObj* block : BlocksOf(event["landslide"])) block->look->Sheck(0.35f);
    MatchView::Get().stage->SheckCamera();
}

void rocketturbo(ActionData& a) {
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { CalLandslide(*row, e); };
    a.caster.Action.OnActionDir = AimAtFreeBlocks;
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Runs when the walk is over. The landslide follows 0.65 seconds later, and only if its
        // target still exists.
        const auto landed = [row, target = engine::Ref(e.target), event = e.formula] {
            if (!event["landslide"].isHave) return;
            After(0.65f, [row, target, event] {
                if (target) PlayLandslide(*row, *target, event);
            });
        };
        MatchView::Get().stage->DrawEffect(row->Model, *e.begin, 3);
        DiractWalking({.ID = PlayingID() + "-rocketturbo",
                       .playing = e.playing,
                       .targetBlock = e.target,
                       .anim = row->Formula["walkanim"].Enum(AnimState::none),
                       .walk = WalkType::rocketturbo,
                       .callback = landed});
        // Holds the event for a fixed 3 seconds, however long the walk and the landslide take.
        After(3, e.Hold());
    };
}

// ---- wings carry the player to any free block, and drop all other results

void PlayWing(const ActionData& row, Core::CoreAction::Creating& e) {
    constexpr float rising = 1.25f;  // seconds
    // Read before the event is cleared below, which would take this entry away, too. Without an
    // entry the player goes to the block where the action began.
    const Service::Formula::Entry drawn = e.formula.GetFormula(EventKey::blockID, row.ID);
    BlockObj* to = drawn->isHave ? BlockObj::GetBlock(drawn->ValueInt()) : e.begin;
    // Leaves before the clearing, so if the block can't be found the other results stay in the
    // event.
    if (!to) return;
    e.formula.Clear();
    const bool isMine = e.playing->isSelf();
    // The destination is shown in advance to the carried player alone; the effect there is limited
    // in the same way by isSeen.
    if (isMine) MatchView::Get().console->ShowGuide(*to, rising);
    // Takes a hold of its own beside that of the effect below, so the event waits for both.
    After(rising, [player = engine::Ref(e.playing), to = engine::Ref(to), done = e.Hold()] {
        if (player && player->block() && to) {
            MatchView::Get().stage->PlaySound("sfx_movebody");
            MatchView::Get().stage->DrawEffect("Eff_wingOrigin", *player->block(), 3);
            DiractWalking({.playing = player.Get(), .targetBlock = to.Get(), .walk = WalkType::warp});
        }
        // Stands outside the test, since the event has to go on even if the player or the block
        // has gone.
        done();
    });
    MatchView::Get().stage->ShowAction({.model = row.Model, .under = to, .isSeen = isMine}, e.Hold());
}

void wing(ActionData& a) {
    a.debug.Formula = Service::Formula("BlockID", 0);
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // The block is drawn once, during calculation, and travels in the event, so that the
        // display doesn't draw a different one. In debug mode it is the block named in the debug
        // formula.
        const BlockObj* to = row->debug.isDebug ? BlockObj::GetBlock(row->debug.Formula["BlockID"].ValueInt())
                                                : engine::AnyOf(BlockAreaSystem::GetBlockOpenFrom(*e.begin));
        // If no block was found, no entry is written, and PlayWing falls back to the starting
        // block.
        if (to) e.formula.AddFormula(EventKey::blockID, to->ID).SetTag(row->ID);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) { PlayWing(*row, e); };
}

}  // namespace

void StartDashActions() {
    AddBinder(ActionEffect::Strike, rush);
    AddBinder(ActionEffect::SonicStrike, sonicstrike);
    AddBinder(ActionEffect::RocketTurbo, rocketturbo);
    AddBinder(ActionEffect::Wing, wing);
}
