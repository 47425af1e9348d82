// Counts the frames of a stretch of time: what a recording would hold.
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/Node.h"
#include "engine/Time.h"

class CameraRecord : public engine::Behaviour {
public:
    std::int32_t frames = 0;

    void StartCap(float seconds) { Run(Count(seconds)); }
    FIELDS_AFTER(engine::Behaviour, frames);

private:
    engine::Routine Count(float seconds) {
        for (frames = 0; seconds > 0; ++frames) {
            co_await engine::FrameEnd();
            seconds -= engine::GameStep();
        }
    }
};
