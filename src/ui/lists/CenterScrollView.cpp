/*
 * Brings its node to the middle of the enclosing list, leaving the work to a CenterOnChild if one
 * is found above; if that is disabled, nothing moves.
 */
#include "ui/lists/CenterScrollView.h"

#include "engine/widgets/CenterOnChild.h"
#include "engine/widgets/ScrollView.h"

void CenterScrollView::MovetoCenter() {
    if (auto* center = GetNode()->GetAbove<engine::CenterOnChild>()) {
        if (center->IsEnabled()) center->CenterOn(GetNode());
        return;
    }
    auto* view = GetNode()->GetAbove<engine::ScrollView>();
    const engine::Panel* panel = view ? view->GetPanel() : nullptr;
    if (!panel || panel->clipping == engine::Panel::Clipping::none) return;
    const engine::Rect seen = panel->GetView();
    const engine::Vec3 at = view->GetNode()->ToLocal(GetNode()->GetPosition());
    // If the visible part runs from 0 to 400, its middle is 200, and a child at 350 gives a way of
    // -150.
    const engine::Vec2 way{view->CanMoveHorizontally() ? seen.x + seen.width / 2 - at.x : 0,
                           view->CanMoveVertically() ? seen.y + seen.height / 2 - at.y : 0};
    view->SpringTo(view->GetPosition() + way, 6);
}
