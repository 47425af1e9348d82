// Shows another node some time after its own was shown. Each time its own is shown, the wait starts again.
//
//     <AwakeAction><Run runAction="enable" tran="hint" waiting="2"/></AwakeAction>
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Node.h"
#include "engine/Routine.h"

class AwakeAction : public engine::Behaviour {
public:
    struct RunData {
        ENUM_IN_CLASS(runaction, enable, parent, anim, particle, audio, tween)  // only the first is implemented
        runaction runAction{};
        engine::OptionalRef<engine::Node> tran;
        float waiting = 0;  // seconds
        FIELDS(runAction, tran, waiting);
    };
    RunData Run;

    void Enabled() override {
        if (Run.runAction == RunData::runaction::enable && Run.tran) Behaviour::Run(Wait());
    }
    FIELDS_AFTER(engine::Behaviour, Run);

private:
    engine::Routine Wait() {
        co_await engine::Seconds(Run.waiting);
        if (Run.tran) Run.tran->SetActive(true);
    }
};
