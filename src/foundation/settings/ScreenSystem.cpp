#include "foundation/settings/ScreenSystem.h"

#include "engine/draw/Window.h"

// Screens wider than the widest known phone count as phones too, since new phones tend to get longer.
ScreenSystem::Ratio::RatioType ScreenSystem::Ratio::GetRatio() {
    const double ratio = double(engine::GetScreenWidth()) / engine::GetScreenHeight();
    if (ratio <= ipad) return RatioType::ipad;
    if (ratio <= pal) return RatioType::pal;
    if (ratio <= phone16_10) return RatioType::phone16_10;
    return ratio <= phone16_9 ? RatioType::phone16_9 : RatioType::phoneX;
}
