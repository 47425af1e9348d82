// Counts the frames that a recording of some time would hold.
// No template uses it yet; it is kept for future ones.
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
