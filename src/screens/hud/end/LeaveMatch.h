// The ways out of a match: from one that goes on, and from one that is over.
#pragma once
#include <functional>

#include "engine/Behaviour.h"

class LeaveMatch : public engine::Behaviour {
public:
    void OnQuitGame() { Ask(); }
    static void Ask(std::function<void()> leaving = {});
    static void GoBack();  // behind the curtain, to where the player came from

    FIELDS_AFTER(engine::Behaviour);
    CALLS(OnQuitGame);
};
