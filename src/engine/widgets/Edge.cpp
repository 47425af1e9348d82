/*
 * Reads and writes an edge as text, where empty text stands for a free edge.
 */
#include "engine/widgets/Edge.h"

namespace engine {

bool ReadText(std::string_view text, Edge& edge) {
    float parts[2];
    if (text.empty()) {
        edge.Free();
        return true;
    }
    if (!ReadNumbers(text, parts, 2)) return false;
    // The text has no target, so the present one stays.
    edge.Hold(edge.target.Get(), parts[0], std::int32_t(parts[1]));
    return true;
}
void WriteText(std::string& text, const Edge& edge) {
    if (!edge.isHeld) return;
    WriteNumbers(text, &edge.side, 1);
    text += ' ' + std::to_string(edge.offset);
}

}  // namespace engine
