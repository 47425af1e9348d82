// StateChart: the states of an animated object, and the transitions between them. Written as text:
//
//     flag fly
//     number animstate
//     layer body                                     # each layer is in one state; the first is where it begins
//     state idle_main
//     state idle_0 speed 1.2                         # plays the clip of its own name ...
//     state wave clip hello                          # ... or another
//     state hit fade 0.06                            # blends in, also when it is played by name
//     any to idle_0 when animstate is 10 fade 0.2    # also: above 3, below 3, not 3
//     idle_0 to idle_main at end fade 0.2
//     fly to idle_main when not fly
#pragma once
#include "core/Fields.h"
#include "engine/Asset.h"

namespace engine {

struct ChartPlan {
    struct Condition {
        enum class Is : std::uint8_t { equal, other, above, below };
        std::string parameter;
        Is is = Is::equal;
        std::int32_t value = 1;  // flags are 0 or 1
        bool IsMet(std::int32_t now) const;
    };
    struct Way {
        std::string to;
        std::vector<Condition> conditions;  // all of them
        bool isAtEnd = false;               // when the clip has come to its end once
        float fade = 0;                     // seconds
    };
    struct State {
        std::string name, clip;
        float speed = 1;
        float fade = 0;  // seconds, when it is played by name
        std::vector<Way> ways;
    };
    struct Layer {
        std::string name;
        std::vector<State> states;
        std::vector<Way> fromAny;  // never to the current state

        const State* Find(std::string_view name) const;
    };
    struct Parameter {
        std::string name;
        bool isFlag = true;
    };

    // All faults of the text are thrown together.
    struct Fault {
        int line;
        std::string text;
    };
    struct Faults : std::runtime_error {
        explicit Faults(std::vector<Fault>);
        std::vector<Fault> list;
    };
    explicit ChartPlan(std::string_view text);

    const Parameter* FindParameter(std::string_view name) const;

    std::vector<Parameter> parameters;
    std::vector<Layer> layers;
};

class StateChart : public Resource, public ChartPlan {
public:
    using ChartPlan::ChartPlan;
};

}  // namespace engine
