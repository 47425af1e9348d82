/*
 * Sets a new random offset from the rest pose at each step, so offsets don't add up, until the
 * time is over and Clear restores that pose.
 */
#include "arena/camera/SheckObj.h"

#include "engine/Random.h"
#include "engine/Time.h"

void SheckObj::OnSheck(float seconds) {
    // A shake that begins during another keeps the earlier rest position, because the current one
    // is displaced.
    if (!isSheck) lastposition = GetNode()->GetLocalPosition();
    Clear();
    m_timeSheck = seconds != 0 ? seconds : timeSheck;
    isSheck = true;
}

void SheckObj::Clear() {
    isSheck = false;
    runSheck = 0;
    if (isRotate) GetNode()->SetLocalRotation({});
    if (isScale) GetNode()->SetLocalScale({1, 1, 1});
    if (isPosition) GetNode()->SetLocalPosition(lastposition);
}

void SheckObj::Step() {
    if (!isSheck) return;
    if (runSheck >= m_timeSheck) return Clear();
    runSheck += engine::GameStep();
    // With forceSheck 0.05 and a volume of 0.5, each axis moves by at most 0.025.
    const float reach = forceSheck * m_volume;
    const auto aside = [&] {
        return engine::Vec3{engine::RandomReal(-reach, reach), engine::RandomReal(-reach, reach), engine::RandomReal(-reach, reach)};
    };
    GetNode()->SetLocalRotation({});
    if (isRotate) GetNode()->Turn(aside());
    if (isPosition) GetNode()->SetLocalPosition(lastposition + aside());
    if (isScale) GetNode()->SetLocalScale(engine::Vec3{1, 1, 1} + aside());
}
