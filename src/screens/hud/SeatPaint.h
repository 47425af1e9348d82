// The colours of a seat or team for pieces of the screen: seat 0 is "seat1". Grey for those that don't exist.
#pragma once
#include "engine/widgets/Paint.h"

inline engine::Paint* SeatPaint(std::int32_t team) {
    constexpr std::int32_t seats = 6;
    return engine::Load<engine::Paint>(team >= 0 && team < seats ? "seat" + std::to_string(team + 1) : "slate");
}
