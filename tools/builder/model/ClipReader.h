// Reads a clip recipe: curves for bones and events.
#pragma once
#include "builder/model/Recipes.h"
#include "engine/draw/ClipData.h"

namespace builder {

engine::ClipData ReadClip(const Recipe&);  // throws Faults

}  // namespace builder
