// The way out of a match that goes on.
#pragma once
#include "engine/Behaviour.h"

class LeaveMatch : public engine::Behaviour {
public:
    void OnQuitGame();  // asks first

    FIELDS_AFTER(engine::Behaviour);
    CALLS(OnQuitGame);
};
