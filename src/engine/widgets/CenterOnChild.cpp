/*
 * Finds the child nearest to the middle of the scroll view above and springs the view there.
 * Recenter chooses the child, CenterOn moves the view and tells the listeners.
 */
#include "engine/widgets/CenterOnChild.h"

#include "engine/widgets/ScrollView.h"

namespace engine {
namespace {

// From a child to the middle of the view, in the units of the view's node.
Vec2 GetWay(const ScrollView& view, const Node* child) {
    const Rect r = view.GetPanel()->GetView();
    const Vec3 at = view.GetNode()->ToLocal(child->GetPosition());
    const Vec2 way = Vec2{r.x + r.width / 2, r.y + r.height / 2} - Vec2{at.x, at.y};
    // Zero along an axis that can't move, so distances ignore it.
    return {view.CanMoveHorizontally() ? way.x : 0, view.CanMoveVertically() ? way.y : 0};
}

}  // namespace

void CenterOnChild::Start() {
    if (!centered) Recenter();
}

void CenterOnChild::CenterOn(Node* child) {
    auto* view = GetNode()->GetAbove<ScrollView>();
    if (!view || !child) return;
    view->SpringTo(view->GetPosition() + GetWay(*view, child), strength);
    // The spring starts again even for the same child, but listeners hear only of a new one.
    if (centered == child) return;
    centered = child;
    // A copy, since a listener may change the list.
    const auto told = onCenter;
    for (const auto& tell : told) tell(child);
}

void CenterOnChild::Recenter(Vec2 thrown) {
    const auto* view = GetNode()->GetAbove<ScrollView>();
    if (!view) return;
    const auto children = GetNode()->GetChildren();
    Node* nearest = nullptr;
    float least = 0;
    for (Node* c : children) {
        if (!c->IsActiveSelf()) continue;
        // What is left to go once the content has moved by thrown.
        const float distance = (GetWay(*view, c) - thrown).Length();
        if (!nearest || distance < least) {
            nearest = c;
            least = distance;
        }
    }
    // Positive leads to the next child: content thrown left or up.
    const float way = view->CanMoveHorizontally() ? -thrown.x : thrown.y;
    if (nextPageThreshold > 0 && nearest && nearest == centered.Get() && std::abs(way) > nextPageThreshold) {
        // Adding the largest size_t subtracts one. Before the first child it wraps to a huge
        // index, which the check below rejects.
        const std::size_t next = nearest->GetIndex() + (way > 0 ? 1 : std::size_t(-1));
        if (next < children.size()) nearest = children[next];
    }
    CenterOn(nearest);
}

}  // namespace engine
