// Holds one edge of a widget: at a share of the target's width or height, and an offset from there.
// In a template "0 10" is 10 units right of the left edge, "1 -10" 10 units left of the right one.
#pragma once
#include "engine/Node.h"

namespace engine {

struct Edge {
    Ref<Node> target;  // none: see Widget::anchorTarget
    float side = 0;
    std::int32_t offset = 0;
    bool isHeld = false;
    void Hold(Node* to, float atSide, std::int32_t by) {
        target = to;
        side = atSide;
        offset = by;
        isHeld = true;
    }
    void Free() { *this = {}; }
};
bool ReadText(std::string_view, Edge&);
void WriteText(std::string&, const Edge&);

}  // namespace engine

namespace core {
template <> struct TypeOf<engine::Edge> : engine::TextLeaf<engine::Edge> {};
}  // namespace core
