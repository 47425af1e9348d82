// Types out the text of the label on its node, letter by letter, in real time.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Label.h"

namespace engine {

class Typewriter : public Behaviour {
public:
    float lettersPerSecond = 30;
    CallList finished;

    void Restart();
    void FinishNow();  // shows all and runs the finish list
    bool IsTyping() const { return isTyping; }

    void Enabled() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, lettersPerSecond, finished);
    CALLS(Restart, FinishNow);

private:
    double letters = 0;
    bool isTyping = false;
};

}  // namespace engine
