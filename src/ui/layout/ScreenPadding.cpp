/*
 * Moves or pads its node once in Start, then disables itself: TransformPadding takes a fixed place
 * for the current ratio, while the other style shifts the anchor or the held edges, and only on
 * phoneX.
 */
#include "ui/layout/ScreenPadding.h"

#include "engine/widgets/Anchor.h"

using enum ScreenSystem::Ratio::RatioType;

namespace {

// The padding for a node anchored to this side; positive means right.
float PaddingOf(engine::Side side) {
    using enum engine::Side;
    if (side == BottomLeft || side == Left || side == TopLeft) return ScreenSystem::Setting::left_padding;
    if (side == BottomRight || side == Right || side == TopRight) return ScreenSystem::Setting::right_padding;
    return 0;
}

}  // namespace

void ScreenPadding::Start() {
    if (screenPaddingStyle == ScreenPaddingStyle::TransformPadding) TakePlace();
    else if (ScreenSystem::Ratio::GetRatio() == phoneX) PadSides();
    SetEnabled(false);
}

void ScreenPadding::PadSides() {
    if (auto* anchor = GetNode()->Get<engine::Anchor>()) {
        // With a left_padding of 40, a left anchor below one left-anchored parent gets 40 - 40 =
        // 0. The loop ends as soon as way is 0, so an unpadded side never enters it.
        float way = PaddingOf(anchor->side);
        // Anchored parents have been padded already, so their padding is subtracted.
        for (const engine::Node* above = GetNode()->GetParent(); way != 0 && above; above = above->GetParent())
            if (const auto* its = above->Get<engine::Anchor>()) way -= PaddingOf(its->side);
        anchor->pixelOffset.x += way;
    } else if (auto* widget = GetNode()->Get<engine::Widget>()) {
        // Both paddings are added, since offsets grow to the right; the cast drops fractions, so
        // 40.7 adds 40.
        if (widget->left.isHeld) widget->left.offset += std::int32_t(ScreenSystem::Setting::left_padding);
        if (widget->right.isHeld) widget->right.offset += std::int32_t(ScreenSystem::Setting::right_padding);
    }
}

void ScreenPadding::TakePlace() const {
    for (const auto& [shape, position, angles, scale] : CostumePaddings) {
        // The first entry for the ratio wins; without one the node stays where it is.
        if (shape != ScreenSystem::Ratio::GetRatio()) continue;
        GetNode()->SetLocalPosition(position);
        GetNode()->SetLocalEuler(angles);
        GetNode()->SetLocalScale(scale);
        return;
    }
}
