// Which lesson comes next: those of the levels that he has reached, one at a time, in the order of FeatureUnlockData. Each begins
// where the thing that it speaks of first is shown: in the menu, among the heroes, in a waiting room.
#pragma once

namespace engine {
class Node;
}

namespace TutorialFeatureUnlock {

void RunTutorial();
bool IsAwaitingLesson(const engine::Node& button);  // of the menu: another one is explained before it

}
