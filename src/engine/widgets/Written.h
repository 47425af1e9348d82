// Shows what players wrote themselves, such as their names: marks in it have no meaning, and what doesn't fit ends in "…".
//
//     ShowWritten(*label, player.userName());
#pragma once
#include "engine/widgets/Label.h"

namespace engine {

// mostLetters is for labels that grow with their text.
void ShowWritten(Label&, const std::string& text, std::size_t mostLetters = 100);

}  // namespace engine
