/*
 * Fits a clipping panel to the widget on its parent node. Fit settles the anchors above the panel
 * and copies that widget's rectangle; Step compares the widget with the size Fit stored, and fits
 * again after a change.
 */
#include "ui/lists/ViewInFrame.h"

#include "ui/lists/ReuseScrollView.h"

using engine::Widget;

void ViewInFrame::Fit() {
    auto* panel = GetNode()->Get<engine::Panel>();
    const engine::Node* frame = GetNode()->GetParent();
    if (!panel || !frame || !frame->Get<Widget>()) return;
    std::vector<Widget*> around;  // each is anchored to the next one
    for (const engine::Node* node = frame; node; node = node->GetParent())
        if (auto* widget = node->Get<Widget>()) around.push_back(widget);
    // The outermost widget comes last in the list and is updated first, because the inner ones
    // take their place from it.
    while (!around.empty()) {
        around.back()->UpdateAnchors();
        around.pop_back();
    }
    const engine::Rect place = frame->Get<Widget>()->GetRect();
    seen = frame->Get<Widget>()->GetSize();
    // A clip range starts with its centre: x 10 and width 100 give 60.
    panel->clipRange = {place.x + place.width / 2, place.y + place.height / 2, place.width, place.height};
}

// When the frame has changed its size, refits the panel and refreshes the list.
void ViewInFrame::Step() {
    const auto* frame = GetNode()->GetParent()->Get<Widget>();
    if (!frame || (frame->GetWidth() == seen.width && frame->GetHeight() == seen.height)) return;
    Fit();
    if (auto* list = GetNode()->Get<ReuseScrollView>(); list && list->IsReady) list->ReloadData();
    else if (auto* view = GetNode()->Get<engine::ScrollView>()) view->ScrollToStart();
}
