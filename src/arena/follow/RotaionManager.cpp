/*
 * Computes how a thrown thing is turned from its place along the way.
 */
#include "arena/follow/RotaionManager.h"

engine::Quat RotaionManager::OnWay(engine::Vec3 from, engine::Vec3 to, engine::Vec3 place, float startAngle, float endAngle) {
    // Without heights, the arc of a flight doesn't count as way covered.
    from.y = to.y = place.y = 0;
    const engine::Vec3 way = (to - from).Unit(), onWay = from + way * engine::Dot(place - from, way);
    const float passed = engine::Distance(from, onWay), left = engine::Distance(onWay, to);
    // With 3 passed and 1 left the share is 0.75, so angles from 0 to 360 give 270. A way of no
    // length gives 0.
    const float share = passed + left > 0 ? passed / (passed + left) : 0;
    return engine::Quat::Look(to - from) * engine::Quat::FromEuler({engine::Mix(startAngle, endAngle, share), 0, 0});
}
