/*
 * Sizes its node's widget from the content's size plus margins.
 */
#include "engine/widgets/FitAround.h"

#include "engine/draw/RunningList.h"

namespace engine {

void FitAround::Enabled() { RunningList<FitAround>::Add(this); }
void FitAround::Disabled() { RunningList<FitAround>::Remove(this); }

bool FitAround::Update() {
    auto* widget = GetNode()->Get<Widget>();
    if (!widget || !content) return false;
    const Size before = widget->GetSize();
    // Content 100 wide with a margin of 16 gives 132, or least.width if that is larger.
    const std::int32_t width = std::max(content->GetWidth() + 2 * margin.width, least.width),
                       height = std::max(content->GetHeight() + 2 * margin.height, least.height);
    widget->SetSize(keepsWidth ? before.width : width, keepsHeight ? before.height : height);
    // Read back, so the answer tells what SetSize really changed.
    return widget->GetSize() != before;
}

}  // namespace engine
