/*
 * Moves its node to a point of the container's rectangle and keeps the enabled anchors in a shared
 * list.
 */
#include "engine/widgets/Anchor.h"

#include "engine/draw/RunningList.h"
#include "engine/widgets/inside/Bounds.h"

namespace engine {

void Anchor::Enabled() { RunningList<Anchor>::Add(this); }
void Anchor::Disabled() { RunningList<Anchor>::Remove(this); }

bool Anchor::Update() {
    Node* n = GetNode();
    const Rect r = GetContainerRect(container.Get(), n->GetParent());
    const Vec2 share = Share(side) + relativeOffset;
    const Vec3 place = n->GetLocalPosition();
    const Vec3 to{std::round(r.x + r.width * share.x + pixelOffset.x), std::round(r.y + r.height * share.y + pixelOffset.y), place.z};
    // The target is rounded, so a node already there doesn't move again and the caller hears
    // false.
    if (std::abs(to.x - place.x) < 0.01f && std::abs(to.y - place.y) < 0.01f) return false;
    n->SetLocalPosition(to);
    return true;
}

}  // namespace engine
