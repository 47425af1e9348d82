/*
 * Queues arrangements that need a layout and runs them later, the deepest nodes first. Mark puts
 * one in a shared list; LayOutMarked takes the wanted ones out and calls LayOut on each. LayOut
 * hands the ordered children to the subclass's Place, and only then pushes the node into its
 * panel, since that needs the new bounds.
 */
#include "engine/widgets/Arrangement.h"

#include <algorithm>

#include "engine/World.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/inside/Bounds.h"

namespace engine {
namespace {

std::vector<Ref<Arrangement>>& Marked() {
    // Never freed, so it can still be used while other statics are destroyed.
    static auto* marked = new std::vector<Ref<Arrangement>>;
    return *marked;
}

int CountLevels(const Ref<Arrangement>& a) {
    int levels = 0;
    for (const Node* n = a->GetNode(); n; n = n->GetParent()) ++levels;
    return levels;
}

}  // namespace

void Arrangement::Mark() {
    if (GetNode() && !std::exchange(isMarked, true)) Marked().push_back(this);
}

std::vector<Node*> Arrangement::GetArranged() const {
    std::vector<Node*> children = GetNode()->GetChildren();
    if (hidesInactive) std::erase_if(children, [](const Node* n) { return !n->IsActiveSelf(); });
    // Stable, so children that compare equal keep their order under the node.
    const auto sort = [&](auto isBefore) { std::stable_sort(children.begin(), children.end(), isBefore); };
    switch (sorting) {
    case Sorting::none: break;
    case Sorting::alphabetic: sort([](const Node* a, const Node* b) { return a->name < b->name; }); break;
    case Sorting::horizontal: sort([](const Node* a, const Node* b) { return a->GetLocalPosition().x < b->GetLocalPosition().x; }); break;
    case Sorting::vertical: sort([](const Node* a, const Node* b) { return a->GetLocalPosition().y > b->GetLocalPosition().y; }); break;
    case Sorting::custom:
        if (before) sort(before);
        break;
    }
    return children;
}

void Arrangement::LayOut() {
    // Cleared first, so that a Mark made during the layout queues another one.
    isMarked = false;
    if (!IsAlive() || !GetNode()) return;
    Place(GetArranged());
    Panel* panel = keepsWithinPanel ? GetNode()->GetAbove<Panel>() : nullptr;
    if (panel) {
        const Rect all = GetBounds(GetNode(), panel->GetNode()), view = panel->GetView();
        // The shift along one axis. In a view from 0 to 100, content at 90 with length 20 gets 100
        // - 90 - 20 = -10; content longer than the view is aligned with its low edge.
        const auto push = [](float low, float length, float from, float whole) {
            return length > whole || low < from ? from - low : low + length > from + whole ? from + whole - low - length : 0.f;
        };
        const Vec3 by{push(all.x, all.width, view.x, view.width), push(all.y, all.height, view.y, view.height), 0};
        GetNode()->SetPosition(GetNode()->GetPosition() + panel->GetNode()->GetMatrix().Direction(by));
    }
    if (auto* view = GetNode()->GetAbove<ScrollView>()) view->ContentChanged();
    if (laidOut) {
        // A copy, because the callback may replace laidOut while it runs.
        const auto tell = laidOut;
        Guarded(GetNode(), tell);
    }
}

bool LayOutMarked(const Node* top) {
    std::vector<Ref<Arrangement>> now;
    // The wanted ones leave the list before any layout runs, since a layout may mark others and so
    // change the list. Those outside top stay for a later call.
    std::erase_if(Marked(), [&](const Ref<Arrangement>& a) {
        const bool isMeant = a && a->IsMarked() && (!top || a->GetNode()->IsBelow(top));
        if (isMeant) now.push_back(a);
        return isMeant || !a || !a->IsMarked();
    });
    // Inner ones first, so that the outer know their sizes.
    std::ranges::stable_sort(now, std::ranges::greater(), CountLevels);
    // A direct LayOut followed by Mark can leave two entries for one arrangement; the first layout
    // clears the mark and the second entry is skipped.
    for (const Ref<Arrangement>& a : now)
        if (a && a->IsMarked()) a->LayOut();
    return !now.empty();
}

}  // namespace engine
