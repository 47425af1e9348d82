/*
 * Shows or hides its node, and in Letgo prepares the farewell and stores the callback for Finish.
 */
#include "screens/frontend/WelcomeHome.h"

#include "engine/Node.h"

void WelcomeHome::Active(bool isActive) { GetNode()->SetActive(isActive); }
void WelcomeHome::Letgo(std::function<void()> callback) {
    if (t_go) t_go->SetActive(true);
    if (tween) tween->duration = speedEnding;
    m_callback = std::move(callback);
}
