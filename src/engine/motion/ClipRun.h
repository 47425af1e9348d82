// ClipRun: one clip while it plays on a node. It keeps the time and calls the events that the time passes, each once and
// in order, however long the frame.
#pragma once
#include "engine/motion/Clip.h"

namespace engine {

class Node;

class ClipRun {
public:
    ClipRun() = default;
    explicit ClipRun(Clip* c) : clip(c) {}

    // Events at the very time it starts from are called in the next step.
    void Start(float from = 0);
    void Stop();  // and rewinds
    void SetTime(float);

    float GetTime() const { return time; }
    float GetLength() const { return clip ? clip->GetLength() : 0; }
    float GetShare() const { return GetLength() > 0 ? time / GetLength() : 0; }  // 0 at the beginning, 1 at the end
    bool IsPlaying() const { return isPlaying; }
    bool HasEnded() const { return hasEnded; }  // has come to its end since it started, and maybe begun again

    // Calls the events on every behaviour of the node that has the method. One that starts, stops or sets the time of
    // this run ends the step. At its end a clip that does not loop stops.
    void Advance(Node&, float seconds, bool callsEvents = true);

    Ref<Clip> clip;

private:
    bool CallEvents(Node&, float to);  // false when an event changed the run

    float time = 0;
    bool isPlaying = false, isFresh = false, hasEnded = false;
    std::uint32_t changes = 0;
};

}  // namespace engine
