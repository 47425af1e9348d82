/*
 * Steps from the page centred last, which onCenter keeps up to date, to another one.
 */
#include "ui/lists/ScrollViewController.h"

void ScrollViewController::Start() {
    currentCenteredObject = centerOnChild->GetCenteredNode();
    centerOnChild->onCenter.push_back(engine::Bound(this, [this](engine::Node* child) { currentCenteredObject = child; }));
}

void ScrollViewController::CenterOn(std::int32_t offset) {
    const engine::Node* pages = centerOnChild->GetNode();
    const auto count = std::int32_t(pages->GetChildCount());
    if (!currentCenteredObject || count == 0) return;
    // Adding count keeps a step back from going negative: of 5 pages, -1 from page 0 gives (0 + 5
    // - 1) % 5 = 4.
    centerOnChild->CenterOn(pages->GetChild(std::size_t((std::int32_t(currentCenteredObject->GetIndex()) + count + offset) % count)));
}
