/*
 * Draws a gathering effect over a block and 1.25 seconds later shoots from there to wherever the
 * caster then stands; ShowFor ties this to an action's awake event.
 */
#include "match/effects/actions/CurseOrb.h"

#include "match/effects/ActionDataManager.h"
#include "match/player/PlayingData.h"
#include "match/view/MatchView.h"

void CurseOrb::Show(BlockObj& over, PlayingData& caster) {
    constexpr float gathering = 1.25f;  // seconds
    MatchView::Get().stage->DrawEffect("curse_orb/gathering", over, gathering);
    ActionDataManager::After(gathering, [from = engine::Ref(&over), caster = engine::Ref(&caster)] {
        // Tested after the delay: without block, caster or caster's position, no orb flies.
        if (from && caster && caster->block()) MatchView::Get().stage->Shoot("curse_orb", *from, *caster->block(), {});
    });
}

void CurseOrb::ShowFor(ActionData& action) {
    action.caster.Action.OnAwake = [](Core::CoreAction::Awake& e) { Show(*e.target, *e.playing); };
}
