// Something that waves goodbye: plays its tween to the end and calls back.
// No template of the game uses it today.
#pragma once
#include <functional>

#include "engine/motion/Tweens.h"

class WelcomeHome : public engine::Behaviour {
public:
    engine::Ref<engine::Tween> tween;
    engine::Ref<engine::Node> t_go;
    float speedEnding = 1;  // seconds
    std::function<void()> m_callback;

    void Active(bool isActive);
    void Letgo(std::function<void()> callback);
    void Finish() {
        if (m_callback) m_callback();
    }
    FIELDS_AFTER(engine::Behaviour, tween, t_go, speedEnding);
    CALLS(Finish);
};
