/*
 * Creates one dot per page at the start, then follows onCenter: the dot with the index of the page
 * just left plays backward, that of the new page forward. A page without a dot is skipped.
 */
#include "ui/lists/ScrollViewIndicator.h"

#include "engine/motion/Tween.h"
#include "engine/widgets/Grid.h"
#include "foundation/scene/GameObj.h"

void ScrollViewIndicator::Start() {
    for (std::size_t i = centerOnChild->GetNode()->GetChildCount(); i > 0; --i) {
        indicators.push_back(Service::GameObj::Created(indicatorTemplate.Get(), GetNode()));
        indicators.back()->SetActive(true);
    }
    if (auto* grid = GetNode()->Get<engine::Grid>()) grid->LayOut();
    // Needs the dots made above, and marks the current page before anything is scrolled.
    OnCenter(centerOnChild->GetCenteredNode());
    centerOnChild->onCenter.push_back(engine::Bound(this, [this](engine::Node* child) { OnCenter(child); }));
}

void ScrollViewIndicator::OnCenter(engine::Node* child) {
    // currentCenteredObject stays as it is too, so the next call while shown still turns back the
    // right dot.
    if (!GetNode()->IsActive()) return;
    const auto play = [this](const engine::Node* page, bool isForward) {
        const std::size_t index = page ? page->GetIndex() : 0;
        auto* tween = index < indicators.size() && indicators[index] ? indicators[index]->Get<engine::Tween>() : nullptr;
        if (tween) tween->Play(isForward);
    };
    if (currentCenteredObject) play(currentCenteredObject.Get(), false);
    currentCenteredObject = child;
    play(child, true);
}
