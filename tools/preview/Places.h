// Finds the places to tap for players that are controlled by lines of text.
#pragma once
#include <optional>
#include <string>

#include "engine/Math.h"

namespace preview {

// In pixels from the lower left. "640,114", the name of a part like "dig/button", or "marked": a block that may be chosen now.
std::optional<engine::Vec2> PlaceOf(const std::string&);

bool IsMyMove();  // in a match: the player may act, or the match is over

std::optional<engine::Vec2> WhatShines(const std::string& untilStep);  // in a lesson; none once this step of it is seen

}  // namespace preview
