/*
 * Draws a landing block for a player and later walks them there. Cal stores the block's ID in the
 * event under a name made from the seat, "moveto2" for seat 2, and Throw looks it up by that name.
 * Play throws a player who was hit; PlayUnhurt takes the ready players whom no hit entry names.
 * Throw marks the entry with "render", so a repeated call does nothing.
 */
#include "match/effects/actions/Knock.h"

#include <algorithm>

#include "engine/Random.h"
#include "gamedata/match/ActionData.h"
#include "match/board/BlockAreaSystem.h"
#include "match/event/EventKey.h"
#include "match/event/Walk.h"
#include "match/player/PlayingData.h"

namespace {

std::string NameOf(const PlayingData& hit) { return "moveto" + std::to_string(hit.userSeat()); }

void Throw(PlayingData& thrown, const Service::Formula& event, WalkType walk) {
    const Service::Formula::Entry to = event.GetFormula(NameOf(thrown));
    if (!to->isHave || to->isHaveArg("render")) return;
    to->AddArg("render", true);
    EventRenderManager::Walk::DiractWalking(
        {.playing = &thrown, .targetBlock = BlockObj::GetBlock(to->ValueInt()), .anim = AnimState::hit, .walk = walk});
}

}  // namespace

void Knock::Cal(const Core::CoreAction::Hit& e, const Blocks& candidates, const ActionData& action) {
    if (e.hit == e.sender) return;
    const Blocks free = BlockAreaSystem::Filter_CanMove(candidates);
    // With no free block the player's own block becomes the target. A player without a block gets
    // no entry, and Throw then skips them.
    const BlockObj* to = free.empty() ? e.hit->block() : engine::AnyOf(free);
    Service::Formula event = e.formula;
    if (to) event.AddFormula(NameOf(*e.hit), to->ID).SetTag(core::NameOf(action.ActionType)).AddArg(EventKey::hitSeat, e.hit->userSeat());
}

void Knock::Play(const Core::CoreAction::Hit& e, WalkType walk) { Throw(*e.hit, e.formula, walk); }

void Knock::PlayUnhurt(const Service::Formula& event, WalkType walk) {
    const auto hits = event.GetFormulas(EventKey::Header::hit);
    for (PlayingData* player : PlayingData::Ready())
        if (std::ranges::none_of(hits, [&](const auto& hit) { return hit->GetArg(EventKey::hitSeat).Int() == player->userSeat(); }))
            Throw(*player, event, walk);
}
