// Knocks players across the board. Where each of them lands is drawn once, with the blow; then every client shows it.
//
//     Knock::Cal(e, BlockAreaSystem::Around(*e.hit->block(), 1, 2), *row);     // calculating a hit
//     Knock::Play(e, WalkType::attckbounce);                                   // casting it
//     Knock::PlayUnhurt(event, WalkType::attckbounce);                         // casting the action: who has no hit that is cast
#pragma once
#include "match/board/BlockObj.h"
#include "match/effects/core/Contexts.h"
#include "match/event/WalkType.h"

namespace Knock {

// On to one of these where he can stand. Without one he stays where he is, and so does who strikes.
void Cal(const Core::CoreAction::Hit&, const Blocks& candidates, const ActionData&);
void Play(const Core::CoreAction::Hit&, WalkType);  // once for each player, however often he is hit
void PlayUnhurt(const Service::Formula& event, WalkType);

}  // namespace Knock
