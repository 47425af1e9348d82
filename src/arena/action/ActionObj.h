// What an action looks like: it flies, strikes or bursts, and calls back when it arrives. Templates below Prefabs/Action/
// carry one of these or of the classes derived from it; actions find them by `modelName`.
//
//     ActionObj* bomb = ActionObj::SpawnAction(Store::Action().Find(action), hand);
//     bomb->bulletObj()->Shoot(block, hit);
//     co_await engine::Seconds(bomb->waitingTime);     // then the turn goes on
#pragma once
#include "engine/CallList.h"
#include "foundation/jobs/FunctionCalling.h"
#include "foundation/sound/SoundData.h"
#include "foundation/tools/Var.h"
#include "gamedata/store/StoreAction.h"
#include "gamedata/store/StoreObject.h"

namespace engine {
class TweenPosition;
}
class AirstrikeObj;
class BoomerangObj;
class BulletObj;
class EffectObj;
class ParentBodyObj;

class ActionObj : public ActionModel {
public:
    using callback = std::function<void()>;

    float waitingTime = 0;          // seconds until the turn goes on
    float slowIN = 0, slowOut = 0;  // seconds: the part that a close-up shows in slow motion
    float waitingSfxStart = 0;      // seconds before the first sound
    SoundData sfxStart, sfxEnd;
    Service::Var::Transforms Options;  // nodes that actions look for by name, such as "hit"
    std::int32_t actionEffect = 0;
    Service::Tools::FunctionCalling OnStartFunctions, OnDesFunctions;
    engine::CallList OnStartDelegate, OnDesDelegate;  // bound in the template
    bool isMute = false;                              // without its first and last sound

    // Below the parent, at 0 0 0. The last one made is kept for the close-up.
    static ActionObj* SpawnAction(const engine::Node* original, engine::Node* parent);
    static inline engine::Ref<ActionObj> lastSpawned;

    // Every flight and effect calls each of these once.
    void ActionStart();
    void ActionEnd();

    // Flies from the muzzle to the target and calls `landed` on impact. Returns false if this kind doesn't fly.
    virtual bool Launch(engine::Node* /*muzzle*/, engine::Node* /*target*/, callback /*landed*/) { return false; }

    // Cast to a derived class; none when it is of another kind.
    template <class T>
    T* GetAs() {
        return dynamic_cast<T*>(this);
    }
    BulletObj* bulletObj();
    EffectObj* effectObj();
    AirstrikeObj* airstrikeObj();
    BoomerangObj* boomerangObj();
    ParentBodyObj* parentBodyObj();

    FIELDS_AFTER(ActionModel, waitingTime, slowIN, slowOut, waitingSfxStart, sfxStart, sfxEnd, Options, actionEffect, OnStartDelegate,
                 OnDesDelegate, isMute);
    CALLS(ActionStart, ActionEnd);

protected:
    // Moves to the world pose of `origin`, detached from both nodes, at its own size. Returns its pitch relative to `parent`.
    float LeaveFrom(engine::Node* origin, engine::Node* parent);
    // At `deltaSpeed` seconds for ten units.
    static void FlyStraight(engine::TweenPosition*, const engine::Node* begin, const engine::Node* target, float deltaSpeed);
    // After a flight: the tail stays in the arena for this many seconds, or the whole object if it has no tail.
    void LeaveBehind(engine::Node* tail, float seconds);
};
