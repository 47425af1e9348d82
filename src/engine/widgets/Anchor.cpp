#include "engine/widgets/Anchor.h"

#include "engine/draw/RunningList.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Root.h"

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
    const Mat4 way = in ? in->GetMatrix().Inverse() * from->GetMatrix() : from->GetMatrix();
    const Vec3 a = way.Point({r.x, r.y, 0}), b = way.Point({r.x + r.width, r.y + r.height, 0});
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

void Anchor::Enabled() { RunningList<Anchor>::Add(this); }
void Anchor::Disabled() { RunningList<Anchor>::Remove(this); }

bool Anchor::Update() {
    Node* n = GetNode();
    const Rect r = GetContainerRect(container.Get(), n->GetParent());
    const Vec2 share = Share(side) + relativeOffset;
    const Vec3 place = n->GetLocalPosition();
    const Vec3 to{std::round(r.x + r.width * share.x + pixelOffset.x), std::round(r.y + r.height * share.y + pixelOffset.y), place.z};
    if (runsOnlyOnce) SetEnabled(false);
    if (std::abs(to.x - place.x) < 0.01f && std::abs(to.y - place.y) < 0.01f) return false;
    n->SetLocalPosition(to);
    return true;
}

}  // namespace engine
