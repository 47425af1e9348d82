/*
 * Switches the splash screen of the scene on and off and reports how long it was up. Opening
 * stores the real time and closing subtracts it, so the total counts from the latest opening.
 */
#include "frontend/SplashScreenDisplay.h"

#include <cstdio>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"

namespace {

void Show(bool isShown) {
    auto* splash = engine::FindFirst<SplashScreenDisplay>();
    // Without a display in the scene nothing is switched, but the timing and the report go on.
    if (splash && splash->t_splashscreen) splash->t_splashscreen->SetActive(isShown);
}

}  // namespace

void SplashScreenDisplay::OpenSplashScreen() {
    Show(true);
    splashStartTime = float(engine::RealTime());
}

void SplashScreenDisplay::CloseSplashScreen() {
    Show(false);
    isPassed = true;
    const float total = float(engine::RealTime()) - splashStartTime;
    reportShowTime(total);
    char text[80];
    std::snprintf(text, sizeof text, "TOTAL SPLASH SHOWTIME IS %.2f SECONDS.", double(total));
    engine::LogInfo(text);
}
