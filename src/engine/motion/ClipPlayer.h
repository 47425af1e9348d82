// ClipPlayer plays clips by name on its node: on the bones of a figure there, on the nodes below, and with their events.
//
//     player->Play("menu-in");              // a clip that is playing continues; call Stop() first to restart it
//     player->CrossFade("bite", 0.2f);
//
// Events also fire without a window, so the flow of the game may depend on them. List those that code waits for in
// `awaits`: templates without a clip that fires them are rejected.
#pragma once
#include <deque>

#include "engine/motion/ClipRun.h"
#include "engine/motion/MotionClock.h"
#include "engine/motion/Mover.h"
#include "engine/motion/Pose.h"

namespace engine {

class ClipPlayer : public Mover {
public:
    Asset<Clip> clip;                // the default one
    std::vector<Asset<Clip>> clips;  // further ones
    bool playsAtOnce = false;        // the default one, whenever the node becomes active
    float speed = 1;
    MotionClock clock = MotionClock::byPlace;
    std::vector<std::string> awaits;  // methods

    // A clip by its name, or the default one. An unknown name plays nothing and is logged.
    void Play(std::string_view name = {});
    void CrossFade(std::string_view name, float seconds = 0.3f);
    void Stop();  // all of them, and rewinds
    bool IsPlaying(std::string_view name = {}) const;  // this one, or any

    // Adds a clip while the game runs.
    void AddClip(Clip*);

    // Each clip that it has, in order: the default one, then the further ones.
    struct State {
        ClipRun run;
        float weight = 0, wanted = 0, change = 0;  // share in the pose, its target value, and its change per second
        float speed = 1;

        const std::string& GetName() const { return run.clip->GetName(); }
    };
    std::deque<State>& GetStates();
    State* Find(std::string_view name);  // none for an unknown name; the default one for no name
    float GetLength(std::string_view name = {});
    float GetTime(std::string_view name = {});
    void SetTime(std::string_view name, float seconds);

    // For templates and clips: "Play(menu-in)".
    void PlayCalled(const Cause& c) { Play(c.text); }

    std::string GetFault() const override;
    void Enabled() override;
    void Disabled() override;
    void Move() override;

    FIELDS_AFTER(Mover, clip, clips, playsAtOnce, speed, clock, awaits);
    CALLS(PlayCalled, Stop);

private:
    void Gather();
    static void Fade(State&, float seconds);

    std::deque<State> states;  // stays in place when clips are added
    Pose pose;
    bool isGathered = false;
};

}  // namespace engine
