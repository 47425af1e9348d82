/*
 * Finds the zone of the screen in which the bubble stands and moves its background, tail and
 * options to the nodes set for that zone. InitPositionDetect does so at once; afterwards Step
 * compares zones and animates only when the zone has changed.
 */
#include "screens/hud/console/ConfirmPosition.h"

#include <utility>

#include "engine/widgets/Root.h"

// Depends on where the block is on the screen.
engine::Side ConfirmPosition::FindPositionDetect() const {
    const engine::Root* root = GetNode()->GetAbove<engine::Root>();
    if (!root) return engine::Side::Center;
    const engine::Vec2 size = root->GetSize();
    const engine::Vec3 place = root->GetNode()->ToLocal(GetNode()->GetPosition());
    // The half turns an offset from the centre into a share: on a width of 1000, x = -350 gives
    // 0.15, which is Left unless the place is high up.
    const float x = place.x / size.x + 0.5f, y = place.y / size.y + 0.5f;
    if (y > pointPercentY) return x < 0.5f ? engine::Side::TopLeft : engine::Side::TopRight;
    if (x <= 0.2f) return engine::Side::Left;
    return x < pointPercentX ? engine::Side::Center : engine::Side::Right;
}

// Null only when there is no entry for the centre either; Place relies on that never being so.
const ConfirmPosition::DirData* ConfirmPosition::Find(engine::Side side) const {
    const DirData* centre = nullptr;
    for (const DirData& each : DirDatas) {
        if (each.Side == side) return &each;
        if (each.Side == engine::Side::Center) centre = &each;
    }
    return centre;
}

void ConfirmPosition::InitPositionDetect() {
    OriginalSide = FindPositionDetect();
    Place(true);
}

void ConfirmPosition::Step() {
    if (const engine::Side now = FindPositionDetect(); std::exchange(OriginalSide, now) != now) Place(false);
}

void ConfirmPosition::Place(bool isAtOnce) {
    const DirData& side = *Find(OriginalSide);
    const auto put = [&](engine::TweenPlace& part, engine::Node* to) {
        part.to = to;
        part.ResetToBeginning();
        part.PlayForward();
        if (isAtOnce) part.FinishNow();
    };
    put(*tweenbg, side.bg.Get());
    put(*tweentail, side.tail.Get());
    put(*tweenoption, side.option.Get());
}
