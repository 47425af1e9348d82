// The aspect ratio of the screen, and the interface's distance from the sides of the widest phones.
#pragma once
#include "core/Fields.h"

struct ScreenSystem {
    struct Ratio {
        static constexpr double ipad = 1.335, pal = 1.5, phone16_10 = 1.65, phone16_9 = 1.8, phoneX = 2.166;
        ENUM_IN_CLASS(RatioType, ipad, pal, phone16_10, phone16_9, phoneX)
        static RatioType GetRatio();
    };
    struct Setting {
        static inline float right_padding = -120, left_padding = 120;
    };
};
