#include "ui/layout/ScreenPadding.h"

#include "engine/widgets/Anchor.h"

using enum ScreenSystem::Ratio::RatioType;

namespace {

// Away from the side to which it is held.
float PaddingOf(engine::Side side) {
    using enum engine::Side;
    if (side == BottomLeft || side == Left || side == TopLeft) return ScreenSystem::Setting::left_padding;
    if (side == BottomRight || side == Right || side == TopRight) return ScreenSystem::Setting::right_padding;
    return 0;
}

}  // namespace

void ScreenPadding::Start() {
    if (screenPaddingStyle == ScreenPaddingStyle::TransformPadding) TakePlace();
    else Run(PadSides());
}

// What holds it at a side may be held itself, and is padded then.
engine::Routine ScreenPadding::PadSides() {
    for (int i = 0; i < 3; ++i) co_await engine::FrameEnd();  // all anchors hold by then
    if (auto* anchor = GetNode()->Get<engine::Anchor>()) {
        float way = ScreenSystem::Ratio::GetRatio() == phoneX ? PaddingOf(anchor->side) : 0;
        for (const engine::Node* above = GetNode()->GetParent(); way != 0 && above; above = above->GetParent())
            if (const auto* its = above->Get<engine::Anchor>()) way -= PaddingOf(its->side);
        if (way != 0) {
            anchor->runsOnlyOnce = true;  // else it follows the window
            co_await engine::FrameEnd();
            GetNode()->SetLocalPosition(GetNode()->GetLocalPosition() + engine::Vec3{way, 0, 0});
        }
    }
    SetEnabled(false);
}

void ScreenPadding::TakePlace() const {
    for (const auto& [shape, position, angles, scale] : CostumePaddings) {
        if (shape != ScreenSystem::Ratio::GetRatio()) continue;
        GetNode()->SetLocalPosition(position);
        GetNode()->SetLocalEuler(angles);
        GetNode()->SetLocalScale(scale);
        return;
    }
}
