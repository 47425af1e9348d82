#include "match/effects/actions/Knock.h"

#include "engine/Random.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"

namespace {
std::string NameOf(const PlayingData& hit) { return "moveto" + std::to_string(hit.userSeat()); }
}  // namespace

void Knock::Cal(const Core::CoreAction::Hit& e, const Blocks& candidates, const ActionData& action) {
    const Blocks whole = BlockAreaSystem::Filter_IgnoreRedZone(candidates);
    const BlockObj* to = whole.empty() ? e.hit->block() : engine::AnyOf(whole);
    Service::Formula event = e.formula;
    if (to) event.AddFormula(NameOf(*e.hit), to->ID).SetTag(core::NameOf(action.ActionType)).AddArg("hitSeat", e.hit->userSeat());
}

void Knock::Play(const Core::CoreAction::Hit& e, WalkType walk) {
    const Service::Formula::Entry to = e.formula.GetFormula(NameOf(*e.hit));
    if (!to->isHave || to->isHaveArg("render")) return;
    to->AddArg("render", true);
    EventRenderManager::Walk::DiractWalking(
        {.playing = e.hit, .targetBlock = BlockObj::GetBlock(to->ValueInt()), .anim = AnimState::hit, .walk = walk});
}
