#include "foundation/settings/ScreenSystem.h"

#include "engine/draw/Window.h"

// Anything wider than the widest known phone is one too: new phones get longer, not squarer.
ScreenSystem::Ratio::RatioType ScreenSystem::Ratio::GetRatio() {
    const double ratio = double(engine::GetScreenWidth()) / engine::GetScreenHeight();
    if (ratio <= ipad) return RatioType::ipad;
    if (ratio <= pal) return RatioType::pal;
    if (ratio <= phone16_10) return RatioType::phone16_10;
    return ratio <= phone16_9 ? RatioType::phone16_9 : RatioType::phoneX;
}
