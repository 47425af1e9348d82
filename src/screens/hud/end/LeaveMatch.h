// The way out of a match that goes on.
#pragma once
#include <functional>

#include "engine/Behaviour.h"

class LeaveMatch : public engine::Behaviour {
public:
    void OnQuitGame() { Ask(); }
    static void Ask(std::function<void()> leaving = {});

    FIELDS_AFTER(engine::Behaviour);
    CALLS(OnQuitGame);
};
