// Predefined movements of a node. They run in game time, or in real time on a screen, and end with the node.
#pragma once
#include "engine/motion/Curve.h"
#include "engine/Node.h"

namespace engine {

// Shakes ever more weakly and ends exactly where it began. A new shake first ends the old one.
void ShakePosition(Node*, Vec3 strength, float seconds);
void ShakeScale(Node*, Vec3 strength, float seconds);

void ScaleTo(Node*, Vec3 scale, float seconds, Curve = Ease::out);
// From a point in the world to the node's current position.
void MoveFrom(Node*, Vec3 point, float seconds, Curve = Ease::out);

// Ends all of these on a node: shakes go back to where they began, the others stay where they are.
void EndMoves(Node*);

}  // namespace engine
