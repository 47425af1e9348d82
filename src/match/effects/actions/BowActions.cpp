// The owl's bow. With the hawk-eye it reaches one block further, and marked players can't get away.
#include <array>

#include "match/board/BlockAreaSystem.h"
#include "match/buffs/PassiveManager.h"
#include "match/buffs/PlayerBuff.h"
#include "match/effects/ActionDataManager.h"
#include "match/effects/actions/StartActions.h"
#include "match/event/EventService.h"
#include "match/event/Walk.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

using namespace ActionDataManager;

namespace {

// The one test of the hawk-eye, shared by the area, the marks and the length of the power shot's
// way.
bool HasHawkEye(const PlayingData& player) { return player.buffs()->IsAffect(Affect::hawkeye); }
// Needs both the hawk-eye and the passive: an owl with HunterMark but without the hawk-eye marks
// nobody.
bool IsMarking(const PlayingData& player) { return HasHawkEye(player) && PassiveManager::isHave(PassiveAbility::HunterMark, player); }

// Raises the maximum in the event's own area data, so 3 becomes 4, and then builds e.blocks anew
// from it. Whatever the list held before is dropped, so anything that adds to it or filters it has
// to come after this call.
void LookFurther(Core::CoreAction::ActionDir& e) {
    if (!HasHawkEye(*e.playing)) return;
    ++e.areaData.max;
    e.blocks = BlockAreaSystem::GetBlockTakeActionArea(e.areaData, *e.begin, *e.target, e.playing);
}

// ---- the arrow, and the volley that a full charge gives

void AddMarked(Core::CoreAction::ActionDir& e) {
    // The buff is looked up just for an owl with TargetLocked; null then stands for "nothing to
    // add".
    const BuffData* mark =
        PassiveManager::isHave(PassiveAbility::TargetLocked, *e.playing) ? BuffOf(PassiveAbility::TargetLocked) : nullptr;
    if (!mark) return;
    // Appends the block of each living player who carries the mark, however far away, and without
    // asking who gave it. The list is checked as it grows, so two marked players on one block add
    // it once.
    for (const PlayingData* player : PlayingData::Ready())
        if (player->isAlive() && player->buffs()->isHave(*mark) && player->block() &&
            !BlockAreaSystem::isHaveBlock(player->block(), e.blocks))
            e.blocks.push_back(player->block());
}

// Shared by the arrow's direct hit and its volley, so that both mark under the same condition.
void Mark(PlayingData& owl, PlayingData& hit, const Service::Formula& event) {
    if (IsMarking(owl)) GiveBuff(event, &owl, hit, BuffOf(PassiveAbility::HunterMark));
}

void arrow(ActionData& a) {
    // The order matters: LookFurther replaces e.blocks, so it would wipe out the marked blocks if
    // it ran second.
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        LookFurther(e);
        AddMarked(e);
    };
    // Without a charge to use, nothing is added here and the arrow has just its ordinary hit. With
    // one, players around the target get a hit of the row's value, and a mark if the owl is
    // marking.
    a.calculate.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        if (!PassiveManager::Charge::UseCharge(PassiveAbility::ArrowStrafing, *e.playing)) return;
        // The display asks for the same range, -1 to 1, so the arrows of the volley come down on
        // the blocks whose players are hit here. Change both together.
        for (PlayingData* hit : BlockAreaSystem::PlayersOn(BlockAreaSystem::Around(*e.target, -1, 1))) {
            e.formula.AddFormula(EventService::CreateEvent::Hit(e.playing, *hit, "", row->Value));
            Mark(*e.playing, *hit, e.formula);
        }
        // Written even if nobody stood in the area: the display goes by this entry, not by the
        // hits, to decide whether a volley flies.
        e.formula.AddFormula("arrowstrafing", true);
    };
    a.calculate.Action.OnHit = [row = &a](Core::CoreAction::Hit& e) {
        // A mark follows only a hit that AddHit reports as added.
        if (AddHit(*row, e)) Mark(*e.sender, *e.hit, e.formula);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Without the entry the list is empty, and the loop below does nothing.
        const Blocks volley = e.formula["arrowstrafing"].isHave ? BlockAreaSystem::Around(*e.target, -1, 1) : Blocks();
        // Staggers the arrows: the first leaves after 0.065 seconds, the second after 0.13, the
        // third after 0.195.
        for (std::size_t i = 0; i < volley.size(); ++i)
            After(0.065f * float(i + 1), [row, from = e.begin, to = volley[i]] {
                // These arrows get an empty callback, so the event doesn't wait for them.
                MatchView::Get().stage->ShowAction({.model = row->Model, .under = from, .shootTo = to, .waiting = 0}, [] {});
            });
        // The main arrow leaves at once, before the delayed volley, and is the one that holds the
        // event.
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .shootTo = e.target}, e.Hold());
    };
}

// ---- the hook pulls the owl to something solid

void hookshot(ActionData& a) {
    a.caster.Action.OnActionDir = [](Core::CoreAction::ActionDir& e) {
        LookFurther(e);
        // Filters after LookFurther, which would otherwise bring back the blocks without a refuge
        // or a stone.
        e.blocks = BlockAreaSystem::Filter(e.blocks, [](const BlockObj& b) {
            return b.BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::refuge) ||
                   b.BlockStatusData.isHaveEvirionmentCallEffect(CallEffect::stone);
        });
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        // Handed over as the landing callback, so the owl starts to move when the hook arrives,
        // not when it is shot.
        const auto pull = [player = e.playing, to = e.target] {
            EventRenderManager::Walk::DiractWalking({.playing = player, .targetBlock = to, .anim = AnimState::none});
        };
        MatchView::Get().stage->ShowAction({.model = row->Model, .under = e.begin, .shootTo = e.target, .landed = pull}, e.Hold());
    };
}

// ---- the power shot goes through bushes, and ends at the first player whom the owl can see

bool IsSeen(const CharacterObj& character, const PlayingData& by) {
    // Where the owl is the local player, the visible body decides. Elsewhere the data does: a
    // hidden player counts as seen only by their own team.
    return by.isSelf() ? character.isVisiblePhysicalBody() : !character.player().localdata.isHide || character.player().isTeamOf(by);
}

// One of the four effects is enough to stop an arrow.
bool IsBlocking(const BlockObj& block) {
    constexpr std::array sturdy{CallEffect::refuge, CallEffect::stone, CallEffect::ramp, CallEffect::flytrap};
    return std::ranges::any_of(sturdy, [&](CallEffect effect) { return block.BlockStatusData.isHaveEvirionmentCallEffect(effect); });
}

// The path of one arrow, up to the block where it stops. The arrow that is shown stops at hidden players, too.
Blocks Way(const ActionData& row, const PlayingData& owl, BlockObj& from, BlockObj& toward, bool isShown) {
    Blocks way;
    // Nearest first, so that the loop can end at the first obstacle. The hawk-eye counts as 1 in
    // the sum: a length of 4 becomes 5.
    for (BlockObj* block :
         BlockAreaSystem::Filter_NearestSorting(from, BlockAreaSystem::Forward(from, toward, row.TargetArea.length + HasHawkEye(owl)))) {
        // Added before the test, so the block that stops the arrow belongs to the way. If the
        // second of four blocks holds a ramp, the way is the first two.
        way.push_back(block);
        const auto stops = [&](const CharacterObj* c) { return isShown || IsSeen(*c, owl); };
        if (IsBlocking(*block) || std::ranges::any_of(block->Characters(), stops)) break;
    }
    // Never empty, so a caller may take the last block without asking.
    return way.empty() ? Blocks{&toward} : way;
}

void powershot(ActionData& a) {
    HitForDamage(a);
    // Stores the state at the time of calculation, for the display to read back. Despite its name,
    // the entry needs the HunterMark passive as well as the hawk-eye.
    a.calculate.Action.OnCreating = [](Core::CoreAction::Creating& e) { e.formula.AddFormula("IsHawkEye", IsMarking(*e.playing)); };
    a.caster.Action.OnActionTargetDir = [row = &a](Core::CoreAction::ActionTargetDir& e) {
        // The offered blocks are replaced by the ways themselves: one toward the target, or one
        // for each block that Fore gives while the owl is marking.
        e.blocks.clear();
        for (BlockObj* toward : IsMarking(*e.playing) ? BlockAreaSystem::Fore(*e.begin, *e.target, 1) : Blocks{e.target})
            for (BlockObj* block : Way(*row, *e.playing, *e.begin, *toward, false)) e.blocks.push_back(block);
    };
    a.caster.Action.OnCreating = [row = &a](Core::CoreAction::Creating& e) {
        Stage& stage = *MatchView::Get().stage;
        const bool isFan = e.formula["IsHawkEye"].Status;
        for (BlockObj* toward : isFan ? BlockAreaSystem::Fore(*e.begin, *e.target, 1) : Blocks{e.target}) {
            // Worked out again for the display, since the shown arrow also stops at players the
            // owl can't see. It may therefore end earlier than the way used for aiming.
            const Blocks way = Way(*row, *e.playing, *e.begin, *toward, true);
            // In a fan the waiting time grows with the way: an arrow over three blocks waits three
            // times as long as one over a single block. A lone arrow waits one unit. Each arrow
            // takes its own hold on the event.
            stage.ShowAction({.model = row->Model,
                              .under = e.begin,
                              .shootTo = way.back(),
                              .waiting = stage.WaitingTime(row->Model) * float(isFan ? way.size() : 1)},
                             e.Hold());
        }
    };
}

}  // namespace

void StartBowActions() {
    AddBinder(ActionEffect::Arrow, arrow);
    AddBinder(ActionEffect::HookShot, hookshot);
    AddBinder(ActionEffect::PowerShot, powershot);
}
