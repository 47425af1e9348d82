// Shows or hides its own node, at the end of a tween or clip: onFinished="UnActiveMe".
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Node.h"

class OnFinishSelfActive : public engine::Behaviour {
public:
    void ActiveMe() { GetNode()->SetActive(true); }
    void UnActiveMe() { GetNode()->SetActive(false); }
    FIELDS_AFTER(engine::Behaviour);
    CALLS(ActiveMe, UnActiveMe);
};
