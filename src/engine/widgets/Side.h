// The nine places of a rectangle: what a widget, a grid or an anchor holds on to.
#pragma once
#include "core/Fields.h"
#include "engine/Math.h"

namespace engine {

ENUM(Side, BottomLeft, Left, TopLeft, Top, TopRight, Right, BottomRight, Bottom, Center)

// (0, 0) is the bottom left, (1, 1) the top right.
constexpr Vec2 Share(Side s) {
    constexpr float x[] = {0, 0, 0, 0.5f, 1, 1, 1, 0.5f, 0.5f}, y[] = {0, 0.5f, 1, 1, 1, 0.5f, 0, 0, 0.5f};
    return {x[std::size_t(s) % 9], y[std::size_t(s) % 9]};
}

}  // namespace engine
