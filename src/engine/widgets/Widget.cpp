/*
 * Keeps a widget's whole-number size, its rectangle around the pivot, and the edges that tie it to
 * other rectangles. GetRect works in the node's own units, while UpdateAnchors works in those of
 * the parent and converts back when it sets the size. Enabling a widget lets its anchors work
 * again, even after EndAnchoring has freed it.
 */
#include "engine/widgets/Widget.h"

#include "engine/widgets/inside/Bounds.h"
#include "engine/widgets/inside/PanelPainter.h"
#include "engine/widgets/inside/WidgetTree.h"

namespace engine {

Widget::Widget() = default;
Widget::~Widget() = default;

void Widget::Enabled() {
    isAnchored = false;
    WidgetTree::Get().AddLoose(this);
}

void Widget::SetWidth(std::int32_t width) {
    // The height comes first, as the default aspect is read from the current size: 200 by 100 set
    // to width 100 gives 100 / 2 = 50.
    if (aspect == Aspect::byWidth) size.height = std::int32_t(float(width) / GetNaturalAspect());
    size.width = std::max(width, 0);
}
void Widget::SetHeight(std::int32_t height) {
    if (aspect == Aspect::byHeight) size.width = std::int32_t(float(height) * GetNaturalAspect());
    size.height = std::max(height, 0);
}
void Widget::SetSize(std::int32_t width, std::int32_t height) { size = {std::max(width, 0), std::max(height, 0)}; }

void Widget::SetPivot(Side side) {
    const Vec2 moved = Share(side) - Share(pivot);
    pivot = side;
    if (Node* n = GetNode()) {
        // The node moves as far as the pivot does, turned and scaled into the parent's units, so
        // the rectangle stays in place. A share that grows by 0.5 at width 200 is 100 before
        // scaling.
        const Vec3 by = n->GetLocalRotation() * (n->GetLocalScale() * Vec3{moved.x * float(size.width), moved.y * float(size.height), 0});
        n->SetLocalPosition(n->GetLocalPosition() + by);
    }
}

Rect Widget::GetRect() const {
    const Vec2 share = Share(pivot);
    return {-share.x * float(size.width), -share.y * float(size.height), float(size.width), float(size.height)};
}
Vec3 Widget::GetPoint(Side side) const {
    const Rect r = GetRect();
    const Vec3 local{r.x + r.width * Share(side).x, r.y + r.height * Share(side).y, 0};
    return GetNode() ? GetNode()->ToWorld(local) : local;
}

Panel* Widget::GetPanel() const { return GetNode() ? GetNode()->GetAbove<Panel>() : nullptr; }

float Widget::GetFinalAlpha() const { return GetNode() ? color.a * GetAlphaAt(GetNode()) : color.a; }

bool Widget::UpdateAnchors() {
    Node* n = GetNode();
    const bool isHeld = left.isHeld || right.isHeld || bottom.isHeld || top.isHeld;
    if (!n || !isHeld || isAnchored) return false;

    const Node* space = n->GetParent();
    const Vec3 scale = n->GetLocalScale(), place = n->GetLocalPosition();
    const Vec2 share = Share(pivot);
    const float width = float(size.width) * std::abs(scale.x), height = float(size.height) * std::abs(scale.y);
    float x0 = place.x - share.x * width, x1 = x0 + width, y0 = place.y - share.y * height, y1 = y0 + height;
    const auto hold = [&](const Edge& e, bool isX, float& low, float& high, bool isLow, bool isOtherHeld) {
        if (!e.isHeld) return;
        // The edge's own target wins, then the widget's anchorTarget, then the nearest container
        // above.
        const Node* target = e.target ? e.target.Get() : anchorTarget ? anchorTarget.Get() : FindContainer(n);
        const Rect r = GetContainerRect(target, space);
        const float at = std::round((isX ? r.x + r.width * e.side : r.y + r.height * e.side) + float(e.offset));
        const float length = high - low;
        (isLow ? low : high) = at;
        // An edge held alone carries the opposite one along: 10 to 110 with left at 30 becomes 30
        // to 130. With right also held at 200 it becomes 30 to 200, which stretches the widget.
        if (!isOtherHeld) (isLow ? high : low) = isLow ? at + length : at - length;
    };
    hold(left, true, x0, x1, true, right.isHeld);
    hold(right, true, x0, x1, false, left.isHeld);
    hold(bottom, false, y0, y1, true, top.isHeld);
    hold(top, false, y0, y1, false, bottom.isHeld);

    const Size before = size;
    // Back to the node's own units: 170 in the parent at scale 0.5 is a size of 340. A scale near
    // zero isn't divided by.
    const auto whole = [](float length, float by) { return std::max(std::int32_t(std::lround(by > 1e-6f ? length / by : length)), 0); };
    if (left.isHeld && right.isHeld) SetWidth(whole(x1 - x0, std::abs(scale.x)));
    if (bottom.isHeld && top.isHeld) SetHeight(whole(y1 - y0, std::abs(scale.y)));
    Vec3 to = place;
    if (left.isHeld || right.isHeld) to.x = x0 + (x1 - x0) * share.x;
    if (bottom.isHeld || top.isHeld) to.y = y0 + (y1 - y0) * share.y;
    const bool hasMoved = std::abs(to.x - place.x) > 0.01f || std::abs(to.y - place.y) > 0.01f;
    if (hasMoved) n->SetLocalPosition(to);
    return hasMoved || size != before;
}

}  // namespace engine
