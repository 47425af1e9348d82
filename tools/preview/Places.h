// Where somebody taps who plays by lines of text.
#pragma once
#include <optional>
#include <string>

#include "engine/Math.h"

namespace preview {

// In pixels from the lower left. "640,114", the name of a part like "dig/button", or "marked": a block that he may choose now.
std::optional<engine::Vec2> PlaceOf(const std::string&);

bool IsMyMove();  // in a match: he may do something, or it is over

std::optional<engine::Vec2> WhatShines(const std::string& untilStep);  // in a lesson; none once this step of it is seen

}  // namespace preview
