/*
 * Keeps two lists shared by the whole program: one with a single target per name, one where
 * several may share a name. TutorialRegisterTarget enters its node when enabled and takes targets
 * out when disabled. Lookups first drop entries whose node is gone.
 */
#include "ui/overlays/FocusTarget.h"

#include <algorithm>

#include "engine/widgets/Button.h"

namespace {

std::vector<FocusTarget> targets, multiple;

void ForgetGone(std::vector<FocusTarget>& list) {
    std::erase_if(list, [](const FocusTarget& t) { return !t.targetTransform; });
}

}  // namespace

void FocusTarget::AddFocus(FocusTarget target) {
    // The first target with a name wins. GetFocus drops dead entries before it searches, so a new
    // node can take over the name of a destroyed one.
    if (!GetFocus(target.targetID)) targets.push_back(std::move(target));
}
void FocusTarget::DesFocus(std::string_view id) {
    std::erase_if(targets, [id](const FocusTarget& t) { return t.targetID == id; });
}
// The result points into the list: use it at once, because the next call that adds or removes a
// target may invalidate it.
const FocusTarget* FocusTarget::GetFocus(std::string_view id) {
    ForgetGone(targets);
    const auto found = std::ranges::find(targets, id, &FocusTarget::targetID);
    return found == targets.end() ? nullptr : &*found;
}
void FocusTarget::ClearAllFocus() {
    targets.clear();
    multiple.clear();
}

void FocusTarget::AddMultipleFocus(FocusTarget target) { multiple.push_back(std::move(target)); }
// Returns copies, which stay valid when the list changes.
std::vector<FocusTarget> FocusTarget::GetMultipleFocus(std::string_view id) {
    ForgetGone(multiple);
    std::vector<FocusTarget> found;
    std::ranges::copy_if(multiple, std::back_inserter(found), [id](const FocusTarget& t) { return t.targetID == id; });
    return found;
}
void FocusTarget::ClearMultipleFocus() { multiple.clear(); }

void TutorialRegisterTarget::Enabled() {
    const engine::Ref<engine::Button> button = GetNode()->GetBelow<engine::Button>(true);
    FocusTarget target{targetID, button ? button->GetNode() : GetNode()};
    // Without a button, onClick stays empty, which means that there is nothing to tap.
    if (button)
        target.onClick = [button] {
            // The button may be gone by the time of the tap.
            if (button) button->Click();
        };
    isMultipleTarget ? FocusTarget::AddMultipleFocus(std::move(target)) : FocusTarget::AddFocus(std::move(target));
}
void TutorialRegisterTarget::Disabled() { isMultipleTarget ? FocusTarget::ClearMultipleFocus() : FocusTarget::DesFocus(targetID); }
