// The marks that labels understand: [RRGGBB] or [RRGGBBAA] starts a colour, [-] ends it, [b] and [/b] make bold.
// All other brackets are drawn as they are written.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

// Escapes text written by players, so that none of it acts as a mark.
std::string EscapeMarkup(std::string_view);

struct Letter {
    char32_t code;
    std::int32_t at;  // where it begins in the written text
    Color color;      // multiplied with the label's
    bool hasColor, isBold;
};
std::vector<Letter> ReadMarkup(std::string_view text, bool hasMarks = true);

}  // namespace engine
