// The arena as figures and effects see it: where things stand, what they hang from, and how it shakes.
#pragma once
#include "engine/Node.h"

class BlockObj;

namespace Arena {

engine::Node* Root();                  // what belongs to the match hangs below it; none outside a match
engine::Node* Place(const BlockObj&);  // where somebody stands on this block
std::size_t Terrain();                 // of the island: 0 green, 1 dry, 2 snow, as content lists them
void SheckCamera();                    // an impact, as strong as the player likes it

}  // namespace Arena
