/*
 * Fills the banner from a close-up and starts its animation. Nothing here hides it again: it stays
 * until Close.
 */
#include "screens/hud/alerts/Duel.h"

#include <algorithm>

#include "gamedata/match/ActionData.h"
#include "match/player/PlayingData.h"
#include "ui/lists/FillList.h"

void Duel::Open(const CombatCamera::CloseUp& shown) {
    t_page->SetActive(true);
    // The close-up must have a player; only the action may be missing.
    striker->Init(*shown.player);
    icon->texture = shown.action ? shown.action->ActionIcon() : nullptr;
    FillList(*hit, hitOne, shown.hit, [](PlayerFace& face, const PlayingData* player) { face.Init(*player); });
    constexpr float room = 2.6f;  // more are shown smaller
    // Up to two faces keep their size; four are scaled to 2.6 / 4 = 0.65. An empty list counts as
    // one, which avoids a division by zero.
    hit->GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} * std::min(1.f, room / float(std::max<std::size_t>(shown.hit.size(), 1))));
    anim->Stop();
    anim->Play();
}
