// Selects the next lesson: those of the levels that the player has reached, one at a time, in the order of FeatureUnlockData. Each
// starts where the first thing that it explains is shown: in the menu, on the heroes' page, in a waiting room.
#pragma once

namespace engine {
class Node;
}

namespace TutorialFeatureUnlock {

void RunTutorial();
bool IsAwaitingLesson(const engine::Node& button);  // of the menu: its lesson comes after another one's

}
