// Passes the events of a clip on to the owner of the scene, or to small effects listed in its template.
//
//     opening->CallbackIndex[0] = [this] { ShowHero(); };          // the clip: event 1.2 Take 0
//     opening->CallbackState = [this](const std::string& s) { ... };   //          event 2 TakeState shown
#pragma once
#include <array>
#include <functional>

#include "engine/CallList.h"
#include "engine/motion/ClipPlayer.h"
#include "foundation/jobs/FunctionCalling.h"
#include "foundation/sound/SoundData.h"
#include "gamedata/store/StoreObject.h"

class AnimationCallBack : public engine::Behaviour {
public:
    struct SimpleCallBack {
        std::string callbackname;
        StoreObject spwan;  // appears here for five seconds
        std::string anim;   // a clip for `anim` below
        SoundData audio;
        engine::OptionalRef<engine::Node> enable, disable;
        FIELDS(callbackname, spwan, anim, audio, enable, disable);
    };

    engine::OptionalRef<engine::ClipPlayer> anim;
    std::string AnimClip;  // the clip that ended last
    std::vector<SimpleCallBack> SimpleCallBacks;
    engine::CallList OnFinish;
    std::array<std::function<void()>, 10> CallbackIndex;
    std::function<void(const std::string& state)> CallbackState;
    Service::Tools::FunctionCalling FunctionCalling;

    void OnAnimFinish();
    void Take(const engine::Cause&);  // the number of a callback
    void TakeState(const engine::Cause&);
    void OnFunctionCalling(const engine::Cause&);
    void OnSimpleCallback(const engine::Cause&);

    FIELDS_AFTER(engine::Behaviour, anim, SimpleCallBacks, OnFinish);
    CALLS(OnAnimFinish, Take, TakeState, OnFunctionCalling, OnSimpleCallback);
};
