// Makes an icon of a large picture of a model: smaller, smooth, with a dark line around the shape that keeps it readable on
// any ground.
#pragma once
#include "engine/draw/Pixels.h"

namespace builder {

engine::Pixels InkIcon(const engine::Pixels& large, int size);

}  // namespace builder
