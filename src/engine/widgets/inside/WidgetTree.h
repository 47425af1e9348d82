// The active interface in the order of the tree: which panel draws each widget, and from which item it inherits its alpha.
// Only rebuilt when the tree has changed.
#pragma once
#include <array>
#include <vector>

#include "engine/widgets/Collider.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Widget.h"

namespace engine {

class WidgetTree {
public:
    static WidgetTree& Get();

    struct Item {
        Widget* widget;      // none: the panel itself
        Panel* panel;        // that draws it
        std::int32_t above;  // the item whose alpha it inherits, or -1
        float alpha = 1;     // of all above
    };
    struct PanelEntry {
        Panel* panel;
        std::vector<std::uint32_t> items;  // what it draws, in the order of the tree
    };
    struct ColliderEntry {
        Collider* collider;
        Panel* panel;
        std::int32_t depth;
        // The greater one lies over the other, and of equal ones the later.
        std::array<std::int32_t, 3> GetPlace() const { return {panel->GetSortingLayerIndex(), panel->GetOrder(), depth}; }
    };

    void Update();
    void PassAlphaDown();
    // Sizes, anchors and marked grids of all that runs, or of what lies below one node.
    void LayOut(const Node* top = nullptr);

    std::vector<Item>& GetItems() { return items; }
    std::vector<PanelEntry>& GetPanels() { return panels; }
    const std::vector<ColliderEntry>& GetColliders() const { return colliders; }  // those of the interface
    std::uint32_t GetVersion() const { return version; }

    void AddLoose(Widget* w) { loose.push_back(w); }  // it may have no panel yet

private:
    void Walk(Node*, std::size_t panel, std::int32_t above, std::int32_t depth);
    void FindPanelsForLoose();

    std::vector<Item> items;
    std::vector<PanelEntry> panels;
    std::vector<ColliderEntry> colliders;
    std::vector<Ref<Widget>> loose;
    std::uint32_t version = ~0u;
};

// Multiplied alpha of all that lies above a node and of the panels on it, but not of its own widget.
float GetAlphaAt(const Node*);

}  // namespace engine
