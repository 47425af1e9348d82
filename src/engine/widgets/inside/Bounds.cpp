/*
 * Finds rectangles and converts them between the units of nodes by way of their matrices.
 * FindContainer looks upwards for the rectangle around a node, GetContainerRect measures it, and
 * GetBounds walks down and surrounds the widgets it meets. A null container stands for the screen,
 * a null target node for world units.
 */
#include "engine/widgets/inside/Bounds.h"

#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"
#include "engine/widgets/Widget.h"

namespace engine {

Node* FindContainer(const Node* node) {
    for (Node* n = node->GetParent(); n; n = n->GetParent()) {
        const auto* panel = n->Get<Panel>();
        if (n->Get<Widget>() || (panel && panel->clipping != Panel::Clipping::none)) return n;
    }
    return nullptr;
}

Rect GetContainerRect(const Node* container, const Node* in) {
    Rect r;
    const Node* from = container;
    // A widget goes before a panel on the same node; a container with neither a widget nor a
    // clipping panel falls back to the root's rectangle.
    const Widget* widget = container ? container->Get<Widget>() : nullptr;
    const Panel* panel = container && !widget ? container->Get<Panel>() : nullptr;
    if (widget) {
        r = widget->GetRect();
    } else if (panel && panel->clipping != Panel::Clipping::none) {
        r = panel->GetView();
    } else {
        const Root* root = Root::Get();
        if (!root) return {};
        const Vec2 size = root->GetSize();
        r = {-size.x / 2, -size.y / 2, size.x, size.y};
        from = root->GetNode();
    }
    if (in == from) return r;  // the usual case
    const Mat4 way = in ? in->GetMatrix().Inverse() * from->GetMatrix() : from->GetMatrix();
    // After a mirroring scale the corners arrive swapped, so min and abs restore the lower corner
    // and a positive size.
    const Vec3 a = way.Point({r.x, r.y, 0}), b = way.Point({r.x + r.width, r.y + r.height, 0});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

Rect GetBounds(const Node* content, const Node* in) {
    bool isFirst = true;
    Vec2 low, high;
    const Mat4 back = in ? in->GetMatrix().Inverse() : Mat4{};
    const auto add = [&](auto& self, const Node* n) -> void {
        for (const Behaviour* b : n->GetBehaviours()) {
            const auto* w = dynamic_cast<const Widget*>(b);
            // Skips only this widget; the children of its node are still visited.
            if (!w || !w->IsEnabled()) continue;
            const Rect r = w->GetRect();
            const Mat4 way = back * n->GetMatrix();
            // All four corners are needed, since a rotated rectangle can reach furthest with any
            // of them.
            for (const Vec3 corner :
                 {Vec3{r.x, r.y, 0}, Vec3{r.x + r.width, r.y, 0}, Vec3{r.x, r.y + r.height, 0}, Vec3{r.x + r.width, r.y + r.height, 0}}) {
                const Vec3 p = way.Point(corner);
                // The first point sets both ends; otherwise the starting values of low and high
                // would count as a point of their own.
                low = isFirst ? Vec2{p.x, p.y} : Vec2{std::min(low.x, p.x), std::min(low.y, p.y)};
                high = isFirst ? Vec2{p.x, p.y} : Vec2{std::max(high.x, p.x), std::max(high.y, p.y)};
                isFirst = false;
            }
        }
        for (std::size_t i = 0; i < n->GetChildCount(); ++i)
            if (n->GetChild(i)->IsActiveSelf()) self(self, n->GetChild(i));
    };
    if (content) add(add, content);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace engine
