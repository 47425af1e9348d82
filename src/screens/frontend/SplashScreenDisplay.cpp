/*
 * Switches the splash picture on and off and measures how long it was shown. Opening notes the
 * real time in a static, and the first closing reports the difference, so opening has to come
 * first: otherwise the start counts as 0.
 */
#include "screens/frontend/SplashScreenDisplay.h"

#include <cstdio>
#include <utility>

#include "engine/Log.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "ui/FadeAway.h"

namespace {

constexpr float fadeTime = 0.3f;

void Show(bool isShown) {
    auto* splash = engine::FindFirst<SplashScreenDisplay>();
    if (!splash || !splash->t_splashscreen) return;
    if (!isShown) FadeAway(*splash->t_splashscreen, fadeTime);
    splash->t_splashscreen->SetActive(isShown);
}

}  // namespace

void SplashScreenDisplay::OpenSplashScreen() {
    Show(true);
    splashStartTime = float(engine::RealTime());
}

void SplashScreenDisplay::CloseSplashScreen() {
    Show(false);
    // The exchange sets the flag and returns its old value, so just the first call gets past here.
    if (std::exchange(isPassed, true)) return;  // a scene that is loaded again reports nothing
    const float total = float(engine::RealTime()) - splashStartTime;
    reportShowTime(total);
    char text[80];
    std::snprintf(text, sizeof text, "TOTAL SPLASH SHOWTIME IS %.2f SECONDS.", double(total));
    engine::LogInfo(text);
}
