// What grids and tables share: which children they lay out, in which order, and when.
#pragma once
#include <functional>

#include "engine/widgets/Widget.h"

namespace engine {

class Arrangement : public Behaviour {
public:
    ENUM_IN_CLASS(Sorting, none, alphabetic, horizontal, vertical, custom)

    bool hidesInactive = true;  // skips hidden children
    bool keepsWithinPanel = false;
    Sorting sorting = Sorting::none;
    std::function<bool(const Node*, const Node*)> before;  // of custom sorting
    std::function<void()> laidOut;  // one slot, run after each layout

    // Lays out in the coming layout phase, hidden or not; or now.
    void Mark();
    bool IsMarked() const { return isMarked; }
    void LayOut();

    std::vector<Node*> GetArranged() const;  // the children that take a place, in order

    void Enabled() override { Mark(); }
    CALLS(LayOut, Mark);
    FIELDS_AFTER(Behaviour, hidesInactive, keepsWithinPanel, sorting);

protected:
    virtual void Place(const std::vector<Node*>&) = 0;

private:
    bool isMarked = false;
};

// Lays out all that are marked, at and below a node or everywhere. True when there were any.
bool LayOutMarked(const Node* top);

}  // namespace engine
