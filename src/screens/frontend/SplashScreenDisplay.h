// The first picture, shown while the game gets ready. It is shown once in the life of the program.
#pragma once
#include <functional>

#include "core/Above.h"
#include "engine/Node.h"

class SplashScreenDisplay : public engine::Behaviour {
public:
    engine::Ref<engine::Node> t_splashscreen;

    static inline bool isPassed = false;
    static inline float splashStartTime = 0;
    static inline core::Above<void(float seconds)> reportShowTime;  // to the statistics

    static void OpenSplashScreen();
    static void CloseSplashScreen();
    FIELDS_AFTER(engine::Behaviour, t_splashscreen);
};
