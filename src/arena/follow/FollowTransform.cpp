/*
 * Moves one node to the position of a destination and back home. Start notes the home position and
 * hooks up the destinations that wait for a tween, while Step watches whether the others are
 * shown. Both lead to GoTo and Return, which share m_focus and isUp.
 */
#include "arena/follow/FollowTransform.h"

#include <algorithm>

bool FollowTransform::isReferencedAll() const {
    // all_of is true for an empty list, hence the extra test.
    return !Destination.empty() && std::ranges::all_of(Destination, [](const DestinationObject& d) { return bool(d.transform); });
}

// Pairs by index up to the shorter list. Start looks for missing tweens on these nodes, so call
// this before it.
void FollowTransform::ReferenceByList(const std::vector<engine::Node*>& nodes) {
    for (std::size_t i = 0; i < std::min(nodes.size(), Destination.size()); ++i) Destination[i].transform = nodes[i];
}

void FollowTransform::Start() {
    if (!Original.transform) {
        Original.transform = GetNode();
        Original.position = GetNode()->GetLocalPosition();
    }
    position_original = Original.position;
    for (std::size_t i = 0; i < Destination.size(); ++i) {
        DestinationObject& d = Destination[i];
        if (!d.isCheckTween) continue;
        if (!d.tween && d.transform) d.tween = d.transform->Get<engine::TweenPosition>();
        // Captures the index, not the element, whose address changes if the vector grows. A tween
        // that ends forwards moves the node out, one that ends backwards brings it home.
        if (d.tween) d.tween->onFinished.Add(engine::Bound(this, [this, i] { Destination[i].tween->IsForward() ? GoTo(i) : Return(); }));
    }
}

void FollowTransform::Step() {
    if (!Original.transform || !Original.transform->IsActiveSelf()) return;
    bool isOver = false;
    for (std::size_t i = 0; i < Destination.size(); ++i) {
        const DestinationObject& d = Destination[i];
        const bool isShown = d.transform && d.transform->IsActive();
        // While the node is out, no other destination takes over. With 0 and 1 shown it goes to 0;
        // when 0 disappears it returns home, and the next Step sends it to 1.
        if (!d.isCheckTween && isShown && !isUp) {
            GoTo(i);
            isOver = false;
        } else if (i == m_focus && isUp && !isShown) {
            isOver = true;
        }
    }
    if (isOver) Return();
}

void FollowTransform::GoTo(std::size_t i) {
    Original.transform->SetLocalPosition(Destination[i].position);
    m_focus = i;
    isUp = true;
}
void FollowTransform::Return() {
    Original.transform->SetLocalPosition(position_original);
    isUp = false;
}
