// The arena as figures and effects see it: where things stand, what they hang from, and how it shakes.
#pragma once
#include "engine/Node.h"

class BlockObj;

namespace Arena {

engine::Node* Root();                  // parent of everything in the match; none outside a match
engine::Node* Place(const BlockObj&);  // where a hero on this block stands
std::size_t Terrain();                 // the island's: 0 green, 1 dry, 2 snow, as content lists them
void SheckCamera();                    // an impact, as strong as the player's settings allow

}  // namespace Arena
