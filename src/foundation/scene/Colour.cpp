/*
 * Turns a colour into six hexadecimal digits and leaves alpha out.
 */
#include "foundation/scene/Colour.h"

#include <cstdio>

std::string Service::Colour::ToRGBHex(engine::Color c, bool isMark) {
    char text[8];
    std::snprintf(text, sizeof text, "#%02X%02X%02X", ToByte(c.r), ToByte(c.g), ToByte(c.b));
    // !isMark is 1 when no mark is wanted, which skips the "#".
    return text + !isMark;
}
