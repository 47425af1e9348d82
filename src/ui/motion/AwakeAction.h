// Shows another node a while after its own was shown. Shown anew, it waits anew.
//
//     <AwakeAction><Run runAction="enable" tran="hint" waiting="2"/></AwakeAction>
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/Node.h"
#include "engine/Routine.h"

class AwakeAction : public engine::Behaviour {
public:
    struct RunData {
        ENUM_IN_CLASS(runaction, enable, parent, anim, particle, audio, tween)  // only the first does something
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
