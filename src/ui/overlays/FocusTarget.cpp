#include "ui/overlays/FocusTarget.h"

#include <algorithm>

#include "engine/widgets/Button.h"

namespace {

std::vector<FocusTarget> targets;

}  // namespace

void FocusTarget::AddFocus(FocusTarget target) {
    if (!GetFocus(target.targetID)) targets.push_back(std::move(target));
}
void FocusTarget::DesFocus(std::string_view id) {
    std::erase_if(targets, [id](const FocusTarget& t) { return t.targetID == id; });
}
const FocusTarget* FocusTarget::GetFocus(std::string_view id) {
    std::erase_if(targets, [](const FocusTarget& t) { return !t.targetTransform; });
    const auto found = std::ranges::find(targets, id, &FocusTarget::targetID);
    return found == targets.end() ? nullptr : &*found;
}
void FocusTarget::ClearAllFocus() { targets.clear(); }

void TutorialRegisterTarget::Enabled() {
    const engine::Ref<engine::Button> button = GetNode()->GetBelow<engine::Button>(true);
    FocusTarget target{targetID, button ? button->GetNode() : GetNode()};
    if (button)
        target.onClick = [button] {
            if (button) button->Click();
        };
    FocusTarget::AddFocus(std::move(target));
}
