/*
 * Answers what part of a panel is seen, where it stands in the order and which cameras see it, and
 * moves nodes so that a widget fits inside; painting is left to the PanelPainter it owns. A panel
 * is on the running list only while it is enabled. The view is in the panel's own units, so world
 * points go through ToLocal before they are compared with it.
 */
#include "engine/widgets/Panel.h"

#include "engine/draw/Camera.h"
#include "engine/draw/RunningList.h"
#include "engine/widgets/inside/Bounds.h"
#include "engine/widgets/inside/PanelPainter.h"

namespace engine {
namespace {

std::vector<std::string>& Layers() {
    static auto* layers = new std::vector<std::string>;
    return *layers;
}

}  // namespace

void SetSortingLayers(std::vector<std::string> names) { Layers() = std::move(names); }
// The index is a place in the present list, so a new call of SetSortingLayers can change it.
std::int32_t FindSortingLayer(std::string_view name) {
    const auto at = std::find(Layers().begin(), Layers().end(), name);
    return at == Layers().end() ? 0 : std::int32_t(at - Layers().begin());
}

Panel::Panel() : painter(std::make_unique<PanelPainter>()) {}
Panel::~Panel() = default;

void Panel::Enabled() { RunningList<Panel>::Add(this); }
void Panel::Disabled() { RunningList<Panel>::Remove(this); }

Rect Panel::GetView() const {
    if (clipping == Clipping::none) return GetNode() ? GetContainerRect(nullptr, GetNode()) : Rect{};
    // A range of {100, 0, 600, 400} moved by {0, -50} has its lower left corner at -200, -250.
    return {clipRange.x + clipOffset.x - clipRange.z / 2, clipRange.y + clipOffset.y - clipRange.w / 2, clipRange.z, clipRange.w};
}
Vec2 Panel::GetViewSize() const {
    const Rect view = GetView();
    return {view.width, view.height};
}

void Panel::Refresh() {
    if (GetNode()) WidgetTree::Get().LayOut(GetNode());
}

bool Panel::Constrain(Node* moved, const Widget& widget) {
    if (!moved || !GetNode() || !widget.GetNode()) return false;
    const Rect view = GetView();
    const Vec3 a = GetNode()->ToLocal(widget.GetPoint(Side::BottomLeft)), b = GetNode()->ToLocal(widget.GetPoint(Side::TopRight));
    // In a view from 0 to 100, a widget from 90 to 120 moves by -20. One from 10 to 150 is too
    // large and moves by -30, to -20 and 120.
    const auto push = [](float low, float high, float from, float to) {
        if (high - low >= to - from) return (from + to - low - high) / 2;  // too large: in the middle
        return low < from ? from - low : high > to ? to - high : 0.f;
    };
    const Vec3 by{push(a.x, b.x, view.x, view.x + view.width), push(a.y, b.y, view.y, view.y + view.height), 0};
    // Rounding leaves tiny remainders, which must not count as a move.
    if (std::abs(by.x) < 0.01f && std::abs(by.y) < 0.01f) return false;
    // Turned as a direction, so the panel's own position isn't added to the shift.
    moved->SetPosition(moved->GetPosition() + GetNode()->GetMatrix().Direction(by));
    return true;
}

std::int32_t Panel::GetSortingLayerIndex() const { return sortingLayer.empty() ? 0 : FindSortingLayer(sortingLayer); }
float Panel::GetFinalAlpha() const { return GetNode() ? GetAlphaAt(GetNode()) : alpha; }

std::int32_t Panel::GetLayer() const {
    // A node layer of 0 counts as none and leaves the last one in place. The panel must have a
    // node here.
    if (const std::int32_t now = GetNode()->GetLayer()) lastLayer = now;
    return lastLayer;
}

bool Panel::IsSeenBy(const Camera& camera) const { return camera.layers >> (GetLayer() & 31) & 1; }

bool Panel::IsVisibleAt(Vec3 world) const {
    // Each clipping panel on the way up is asked in the units of its own node. Soft edges and the
    // clip texture don't count.
    for (const Node* n = GetNode(); n; n = n->GetParent())
        for (const Behaviour* b : n->GetBehaviours()) {
            const auto* p = dynamic_cast<const Panel*>(b);
            if (!p || p->clipping != Clipping::clip) continue;
            const Vec3 local = n->ToLocal(world);
            if (!p->GetView().Contains({local.x, local.y})) return false;
        }
    return true;
}

}  // namespace engine
