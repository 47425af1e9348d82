/*
 * Shows the icon of an action with a short shake, or hides the group when there is none.
 */
#include "screens/hud/console/UsingActionDisplay.h"

#include "engine/motion/Moves.h"
#include "gamedata/match/ActionData.h"

void UsingActionDisplay::DisplayUsingAction(const ActionData* action) {
    group->SetActive(action);
    if (!action) return;
    image->texture = action->ActionIcon();
    engine::ShakeScale(group.Get(), {0.3f, 0.3f, 0}, 0.4f);
}
