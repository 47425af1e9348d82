// Knocks players across the board. Where each of them lands is drawn once, with the blow; then every client shows it.
//
//     Knock::Cal(e, BlockAreaSystem::Around(*e.hit->block(), 1, 2), *row);     // calculating a hit
//     Knock::Play(e, WalkType::attckbounce);                                   // casting it
//     Knock::PlayUnhurt(event, WalkType::attckbounce);                         // casting the action: players who are thrown, but not hit
#pragma once
#include "match/board/BlockObj.h"
#include "match/effects/core/Contexts.h"
#include "match/event/WalkType.h"

namespace Knock {

// Throws the player who is hit to a free one of these blocks. Without one, or if it was their own blow, they stay in place.
void Cal(const Core::CoreAction::Hit&, const Blocks& candidates, const ActionData&);
void Play(const Core::CoreAction::Hit&, WalkType);  // once for each player, however many hits there are
void PlayUnhurt(const Service::Formula& event, WalkType);

}  // namespace Knock
