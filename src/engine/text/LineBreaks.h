// Where a text may be broken into lines, by the rules of its language.
#pragma once
#include <vector>

#include "engine/text/Markup.h"

namespace engine {

// For each letter, whether a line may begin with it. Thai is broken between words by a dictionary, Korean between its words.
std::vector<bool> FindLineBreaks(const std::vector<Letter>&);

}  // namespace engine
