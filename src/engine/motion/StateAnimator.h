// StateAnimator keeps an animated object in one state on each layer of its chart and plays the clip of that state.
//
//     animator->SetClip("toss", foxToss);       // the figure's own clip in place of the chart's
//     animator->Play("toss");                   // at once
//     animator->SetNumber("animstate", 10);     // or through the transitions of the chart
//
// Each time it is switched on it begins in the first state, with all flags and numbers at 0.
#pragma once
#include "engine/motion/ClipRun.h"
#include "engine/motion/MotionClock.h"
#include "engine/motion/Mover.h"
#include "engine/motion/Pose.h"
#include "engine/motion/StateChart.h"

namespace engine {

class StateAnimator : public Mover {
public:
    Asset<StateChart> chart;
    std::vector<Asset<Clip>> clips;  // found by their names; others are loaded as "clips/NAME"
    float speed = 1;
    MotionClock clock = MotionClock::byPlace;
    std::vector<std::string> awaits;  // methods that code waits for: one of the clips must call each

    // Plays a state from a share of its clip (0 to 1), on the first layer that has it. False, and logged, when none has.
    bool Play(std::string_view state, float from = 0);
    // Nothing plays until the next Play().
    void Stop();
    bool IsPlaying() const;

    std::string GetState(std::size_t layer = 0) const;
    float GetShare(std::size_t layer = 0) const;  // of its clip that has passed
    float GetLength(std::size_t layer = 0) const;

    void SetFlag(std::string_view name, bool on) { SetNumber(name, on); }
    void SetNumber(std::string_view name, std::int32_t value);
    std::int32_t GetNumber(std::string_view name) const;

    // The table of own clips, by the name that the chart gives.
    void SetClip(std::string_view name, Clip*);
    Clip* GetClip(std::string_view name) const;
    bool HasEvent(std::string_view clip, std::string_view method) const;

    void PlayCalled(const Cause& c) { Play(c.text); }

    std::string GetFault() const override { return FindUncalled(awaits, clips); }
    void Enabled() override;
    void Disabled() override;
    void Move() override;

    FIELDS_AFTER(Mover, chart, clips, speed, clock, awaits);
    CALLS(PlayCalled, Stop);

private:
    struct Layer {
        const StateChart::Layer* plan = nullptr;
        const StateChart::State* state = nullptr;
        ClipRun run;
        struct Leaving {
            ClipRun run;
            float weight, perSecond;  // its share in the pose, and how fast that goes
        };
        std::vector<Leaving> leaving;

        float GetWeight() const;  // the share that they leave to the current state
    };
    void Begin();
    void Enter(Layer&, const StateChart::State&, float from, float fade);
    const StateChart::Way* FindWay(const Layer&) const;
    bool IsOpen(const StateChart::Way&, const Layer&) const;
    void Advance(Layer&, float seconds);

    std::vector<Layer> layers;
    core::Dict<std::int32_t> numbers;
    core::Dict<Ref<Clip>> own;
    Pose pose;
};

}  // namespace engine
