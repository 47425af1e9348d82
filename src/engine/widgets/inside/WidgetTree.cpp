/*
 * Flattens the running panels and their widgets into lists in tree order, then uses these lists
 * for layout and alpha. Update rebuilds them when the tree version has changed, and Walk fills
 * them from each topmost panel downwards. Items refer to one another by index, with the source of
 * an alpha standing before the items that inherit it. PassAlphaDown depends on that order, and
 * LayOut calls Update itself before it reads the items.
 */
#include "engine/widgets/inside/WidgetTree.h"

#include "engine/Scene.h"
#include "engine/draw/RunningList.h"
#include "engine/widgets/Anchor.h"
#include "engine/widgets/Arrangement.h"
#include "engine/widgets/FitAround.h"

namespace engine {

WidgetTree& WidgetTree::Get() {
    static auto* tree = new WidgetTree;
    return *tree;
}

void WidgetTree::FindPanelsForLoose() {
    // The list is taken away first, so a widget that registers while panels are being added lands
    // in a fresh list and does not disturb this loop.
    const auto widgets = std::exchange(loose, {});
    for (const Ref<Widget>& w : widgets) {
        if (!w || !w->IsRunning() || w->GetPanel()) continue;
        Node* top = w->GetNode();
        while (top->GetParent()) top = top->GetParent();
        top->Add<Panel>();
    }
}

void WidgetTree::Update() {
    // Must come before the version check, or panels added here would be missed by this rebuild.
    FindPanelsForLoose();
    if (version == GetTreeVersion()) return;
    version = GetTreeVersion();
    items.clear();
    panels.clear();
    colliders.clear();
    const auto running = RunningList<Panel>::Get();
    for (Panel* p : running) {
        const Node* parent = p->GetNode()->GetParent();
        // Panels below another panel are skipped, since the walk from the upper one reaches them.
        if (!parent || !parent->GetAbove<Panel>()) Walk(p->GetNode(), 0, -1, 0);
    }
}

void WidgetTree::Walk(Node* node, std::size_t panel, std::int32_t above, std::int32_t depth) {
    // Panels are found before widgets, so a widget belongs to the panel on its own node whatever
    // the order of the behaviours.
    for (Behaviour* b : node->GetBehaviours()) {
        auto* p = dynamic_cast<Panel*>(b);
        if (!p || !p->IsRunning()) continue;
        items.push_back({nullptr, p, above});
        above = std::int32_t(items.size() - 1);
        panel = panels.size();
        panels.push_back({p, {}});
    }
    // Children inherit from the first running widget here, or from above when there is none.
    // Further widgets on the node are its equals and pass nothing down.
    std::int32_t passesDown = above;
    Collider* collider = nullptr;
    for (Behaviour* b : node->GetBehaviours()) {
        if (!b->IsRunning()) continue;
        if (auto* w = dynamic_cast<Widget*>(b)) {
            panels[panel].items.push_back(std::uint32_t(items.size()));
            if (passesDown == above) passesDown = std::int32_t(items.size());
            items.push_back({w, panels[panel].panel, above});
            depth = w->depth;
        } else if (auto* c = dynamic_cast<Collider*>(b)) {
            collider = c;
        }
    }
    // Added after the loop, so the collider gets the depth of a widget that stands behind it in
    // the list. Without a widget here it keeps the depth handed down.
    if (collider) colliders.push_back({collider, panels[panel].panel, depth});
    for (std::size_t i = 0; i < node->GetChildCount(); ++i)
        if (node->GetChild(i)->IsActive()) Walk(node->GetChild(i), panel, passesDown, depth);
}

void WidgetTree::PassAlphaDown() {
    // One pass is enough. Below a panel with alpha 0.5, a widget with color.a 0.8 gets 0.5 and its
    // child 0.4; an item's own alpha is not in its value.
    for (Item& i : items) {
        if (i.above < 0) {
            i.alpha = 1;
            continue;
        }
        const Item& from = items[std::size_t(i.above)];
        i.alpha = from.alpha * (from.widget ? from.widget->color.a : from.panel->alpha);
    }
}

void WidgetTree::LayOut(const Node* top) {
    constexpr int mostPasses = 4;  // for widgets anchored to widgets that are anchored themselves
    Update();
    const auto isMeant = [top](const Behaviour* b) { return !top || b->GetNode()->IsBelow(top); };
    for (const Item& i : items)
        if (i.widget && isMeant(i.widget)) i.widget->Measure();
    const auto holdEdges = [&] {
        // Stops as soon as a pass moves nothing; the limit ends rounds of anchors that keep moving
        // each other.
        for (int pass = 0; pass < mostPasses; ++pass) {
            bool hasMoved = false;
            for (FitAround* f : RunningList<FitAround>::Get())
                if (isMeant(f)) hasMoved |= f->Update();
            for (Anchor* a : RunningList<Anchor>::Get())
                if (isMeant(a)) hasMoved |= a->Update();
            for (const Item& i : items)
                if (i.widget && isMeant(i.widget)) hasMoved |= i.widget->UpdateAnchors();
            if (!hasMoved) break;
        }
    };
    holdEdges();
    if (LayOutMarked(top)) {
        Update();
        holdEdges();
    }
    for (const Item& i : items)
        if (i.widget && isMeant(i.widget)) i.widget->EndAnchoring();
    // Loops over a copy, because switching an anchor off can change the running list.
    for (Anchor* a : std::vector(RunningList<Anchor>::Get()))
        if (a->runsOnlyOnce && isMeant(a)) a->SetEnabled(false);
}

float GetAlphaAt(const Node* node) {
    float alpha = 1;
    for (const Node* n = node; n; n = n->GetParent())
        for (const Behaviour* b : n->GetBehaviours()) {
            if (const auto* panel = dynamic_cast<const Panel*>(b)) {
                alpha *= panel->alpha;
            } else if (const auto* widget = n == node ? nullptr : dynamic_cast<const Widget*>(b)) {
                alpha *= widget->color.a;
                break;  // the first one passes its alpha down
            }
        }
    return alpha;
}

}  // namespace engine
