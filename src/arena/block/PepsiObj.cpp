/*
 * Plays the clips of an object as heroes go in and out. OnIn starts the first clip and the staying
 * clip 1.5 seconds later, Step meanwhile copies the hero's rotation, and OnOut ends both.
 */
#include "arena/block/PepsiObj.h"

#include "arena/figure/PlayerFigure.h"
#include "foundation/time/Timmer.h"
#include "match/board/BlockObj.h"
#include "match/player/CharacterObj.h"
#include "match/player/PlayingData.h"

bool PepsiObj::PlayAnim(const std::string& clip, const PlayingData& player) {
    if (isAnimOnlyMe && !player.isSelf()) return false;
    anim->Stop();
    anim->Play(clip);
    return true;
}

void PepsiObj::OnIn(const PlayingData& player, const BlockObj& block) {
    if (!PlayAnim(AnimIn, player)) return;
    const CharacterFigure* figure = PlayerFigure::FigureOf(player.character());
    if (isRotateLookatOnPlayer && figure && figure->rotateLookAt) inside = figure->rotateLookAt->GetNode();
    // Block and player may disappear while the timer runs, and the hero may have left again; then
    // the staying clip is not played.
    Service::Timmer::Wait(1.5f, GetNode(), [this, at = engine::Ref<const BlockObj>(&block), who = engine::Ref<const PlayingData>(&player)] {
        if (at && who && !at->Characters().empty()) PlayAnim(AnimStay, *who);
    });
}

void PepsiObj::OnOut(const PlayingData& player, const BlockObj& block) {
    // A shared object stays closed until the last hero is out.
    if (!block.Characters().empty() && !isAnimOnlyMe) return;
    inside = nullptr;
    PlayAnim(AnimOut, player);
}

void PepsiObj::Step() {
    if (inside) anim->GetNode()->SetRotation(inside->GetRotation());
}
