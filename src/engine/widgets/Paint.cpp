/*
 * Turns a name such as "sun.side" into one color: what stands before the dot loads the paint, the
 * rest picks one of its members.
 */
#include "engine/widgets/Paint.h"

#include <algorithm>

namespace engine {

bool ReadPaintName(std::string_view text, Color& color) {
    static constexpr std::pair<std::string_view, Color PaintColors::*> parts[] = {
        {"", &PaintColors::face},      {".face", &PaintColors::face},       {".side", &PaintColors::side},
        {".text", &PaintColors::text}, {".outline", &PaintColors::outline}, {".light", &PaintColors::light}};
    if (text.find(' ') != text.npos) return false;  // several
    // Without a dot the rest is empty and matches the first entry, so "sun" means its face.
    const std::size_t dot = std::min(text.find('.'), text.size());
    const Paint* paint = Load<Paint>(text.substr(0, dot));
    const auto part = std::ranges::find(parts, text.substr(dot), [](const auto& p) { return p.first; });
    if (!paint || part == std::end(parts)) return false;
    color = paint->*part->second;
    return true;
}

}  // namespace engine
