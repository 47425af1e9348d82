/*
 * Converts a size to and from text such as "100 40"; a failed read leaves the size as it was.
 */
#include "engine/widgets/Size.h"

namespace engine {

bool ReadText(std::string_view text, Size& size) {
    float parts[2];
    if (!ReadNumbers(text, parts, 2)) return false;
    size = {std::int32_t(parts[0]), std::int32_t(parts[1])};
    return true;
}
void WriteText(std::string& text, const Size& size) { text += std::to_string(size.width) + ' ' + std::to_string(size.height); }

}  // namespace engine
