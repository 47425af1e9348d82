/*
 * Sets up a ReuseScrollView on its own node once that is active; until then Init() just keeps its
 * arguments, and Enabled() passes them in again.
 */
#include "ui/lists/ReuseScrollViewFixSize.h"

void ReuseScrollViewFixSize::Init(std::int32_t count, ReuseAction action) {
    if (list || (width <= 0 && height <= 0)) return;
    dataCount = count;
    reuseAction = std::move(action);
    if (!GetNode()->IsActive()) return;  // Enabled() continues

    auto* scroll = GetNode()->GetOrAdd<engine::ScrollView>();
    scroll->movement = height > 0 ? engine::ScrollView::Movement::vertical : engine::ScrollView::Movement::horizontal;
    list = GetNode()->Add<ReuseScrollView>();
    list->ScrollView = scroll;
    list->ItemTemplate = template_;
    list->SizeForRow = std::int32_t(height > 0 ? height : width);
    list->NumberOfRow = dataCount;
    list->minBarSize = minBarSize;
    // Has to follow the assignment of ScrollView, whose direction decides which bar is replaced.
    list->UseScrollBar(scrollBar.Get());
    list->OnItemForRowAtIndex = [this](auto&, engine::Node& cell, std::int32_t row) {
        if (reuseAction) reuseAction(cell, row);
    };
    list->ReloadData();
}

void ReuseScrollViewFixSize::Enabled() {
    // Shown again, the list starts at its first row.
    if (list) list->MoveToIndex(0);
    else if (reuseAction) Init(dataCount, std::exchange(reuseAction, nullptr));
}
