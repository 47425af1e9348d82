// What the rules are told at each moment of play, and what they answer.
//
//     Core::CoreAction::Creating e(action);       // the first argument decides who is told: the action, the block's
//     e.playing = player;                         // environments, the player's buffs, or the game activity
//     e.target = block;
//     e.formula = event;
//     e.CallEvent(Core::Call::calculate);                          // at once
//     e.CallEvent(Core::Call::caster, [this] { PlayHits(); });     // goes on when every hook is done
//
// A hook that plays something keeps the moment open and copies what it needs, since the context is gone by then:
//
//     auto done = e.Hold();
//     Service::Timmer::Wait(2, arena, done);
//
// Calculating hooks write into `formula`, and every draw of chance belongs there; casting hooks read it.
#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/Guarded.h"
#include "foundation/formula/Formula.h"
#include "gamedata/match/AreaData.h"
#include "gamedata/match/BlockType.h"
#include "gamedata/match/Core.h"
#include "gamedata/match/SummonType.h"

struct ActionData;
struct BuffData;
struct EnvironmentData;
struct GameActivityData;
struct RuleData;
class BlockObj;
class EnvironmentObj;
class PlayingData;

struct Core::CoreCenterData {
    using callback = std::function<void()>;

    virtual ~CoreCenterData() = default;

    // Tells everybody concerned. True: some hook is still running, and onfinish comes later.
    bool CallEvent(Call, callback onfinish = {});
    Call getCall() const { return m_call; }

    Service::Formula formula;  // the event

    // For hooks: the moment lasts until the returned function is called. Calling it again does nothing.
    callback Hold();

    // For code that calls a single hook: if Hold() kept the moment open, its end still calls onfinish.
    void Begin(callback onfinish);
    bool End();  // true: something is still kept open

    // Calls this one hook, if it is bound.
    virtual void CoreCall(Core&) = 0;

protected:
    virtual std::vector<RuleData*> Receivers(Call) = 0;
    virtual void Tell(Call);
    template <class Context> static void Run(const std::function<void(Context&)>& hook, Context& context) {
        if (hook) engine::Guarded(nullptr, [&] { hook(context); });  // if it fails, the others are still called
    }

private:
    struct Finish;
    std::shared_ptr<Finish> finish;
    Call m_call = Call::calculate;
};

// ---- actions: only the action is told

struct ActionMoment : Core::CoreCenterData {
    ActionData* action;
    explicit ActionMoment(ActionData* a) : action(a) {}

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
};
struct ActionUse : ActionMoment {
    using ActionMoment::ActionMoment;
    PlayingData* playing = nullptr;
    BlockObj *begin = nullptr, *target = nullptr;
};
struct ActionAim : ActionUse {
    using ActionUse::ActionUse;
    AreaData areaData;
    std::vector<BlockObj*> blocks;  // hooks may change them
};

struct Core::CoreAction::Awake : ActionUse {
    using ActionUse::ActionUse;
    void CoreCall(Core& core) override { Run(core.Action.OnAwake, *this); }
};
struct Core::CoreAction::Creating : ActionUse {
    using ActionUse::ActionUse;
    void CoreCall(Core& core) override { Run(core.Action.OnCreating, *this); }
};
struct Core::CoreAction::Hit : ActionMoment {  // once for each player who is hit
    using ActionMoment::ActionMoment;
    PlayingData *hit = nullptr, *sender = nullptr;
    Service::Formula::Entry hitFD;  // the event's record of this hit; null while calculating
    void CoreCall(Core& core) override { Run(core.Action.OnHit, *this); }
};
struct Core::CoreAction::ActionDir : ActionAim {  // where the action may be aimed
    using ActionAim::ActionAim;
    void CoreCall(Core& core) override { Run(core.Action.OnActionDir, *this); }
};
struct Core::CoreAction::ActionTargetDir : ActionAim {  // which blocks it hits
    using ActionAim::ActionAim;
    void CoreCall(Core& core) override { Run(core.Action.OnActionTargetDir, *this); }
};
struct Core::CoreAction::ActionAnim : ActionMoment {  // hooks may choose another movement or weapon
    using ActionMoment::ActionMoment;
    std::int32_t animState = 0;
    std::string weapon;
    void CoreCall(Core& core) override { Run(core.Action.OnActionAnim, *this); }
};

// ---- environments: all that lie on the block are told

struct EnvironmentMoment : Core::CoreCenterData {
    BlockObj* block;
    PlayingData* playing = nullptr;  // the player who opens it, steps on it, made it or hits it; or whose turn it is
    explicit EnvironmentMoment(BlockObj* b) : block(b) {}

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
};

struct Core::CoreEnvironment::OpenBlock : EnvironmentMoment {
    using EnvironmentMoment::EnvironmentMoment;
    void CoreCall(Core& core) override { Run(core.Environment.OnOpenBlock, *this); }
};
struct Core::CoreEnvironment::Creating : EnvironmentMoment {  // only the one that is being created
    using EnvironmentMoment::EnvironmentMoment;
    EnvironmentObj* environmentObj = nullptr;    // while casting
    EnvironmentData* environmentData = nullptr;
    Service::Formula::Entry evFD;                // its record in the event, or its entry on the block
    void CoreCall(Core& core) override { Run(core.Environment.OnCreating, *this); }

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
};
struct Core::CoreEnvironment::Hit : EnvironmentMoment {
    using EnvironmentMoment::EnvironmentMoment;
    ActionData* action = nullptr;
    Service::Formula::Entry hitFD;  // the event's record of this block, while casting
    void CoreCall(Core& core) override { Run(core.Environment.OnHit, *this); }
};
struct Core::CoreEnvironment::CheckIn : EnvironmentMoment {
    using EnvironmentMoment::EnvironmentMoment;
    EnvironmentData* lockFocus = nullptr;  // only this one reacts
    std::int32_t walktype = -1;
    std::shared_ptr<bool> isThrownOn = std::make_shared<bool>(false);  // a hook moved the player on: those after it don't react
    void CoreCall(Core& core) override { Run(core.Environment.OnCheckIn, *this); }

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
    void Tell(Core::Call) override;

private:
    void TellKind(SummonType);
};
struct Core::CoreEnvironment::CheckOut : EnvironmentMoment {
    using EnvironmentMoment::EnvironmentMoment;
    std::int32_t walktype = -1;
    void CoreCall(Core& core) override { Run(core.Environment.OnCheckOut, *this); }
};
struct Core::CoreEnvironment::Endturn : EnvironmentMoment {
    using EnvironmentMoment::EnvironmentMoment;
    float waitting = 0;  // seconds that the end of the turn has to wait for what is shown
    void CoreCall(Core& core) override { Run(core.Environment.OnEndturn, *this); }
};
struct Core::CoreEnvironment::Startturn : EnvironmentMoment {
    using EnvironmentMoment::EnvironmentMoment;
    void CoreCall(Core& core) override { Run(core.Environment.OnStartturn, *this); }
};
struct Core::CoreEnvironment::SeleteAction : EnvironmentMoment {  // may this card be used here?
    using EnvironmentMoment::EnvironmentMoment;
    std::int32_t actionItemStatus = -1;
    ActionData* action = nullptr;
    void CoreCall(Core& core) override { Run(core.Environment.OnSeleteAction, *this); }
};

// ---- buffs: all that the player carries are told

struct BuffMoment : Core::CoreCenterData {
    PlayingData* playing;
    explicit BuffMoment(PlayingData* p) : playing(p) {}

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
};

struct Core::CoreBuff::OpenBlock : BuffMoment {
    using BuffMoment::BuffMoment;
    BlockObj* block = nullptr;
    void CoreCall(Core& core) override { Run(core.Buff.OnOpenBlock, *this); }
};
struct Core::CoreBuff::Creating : BuffMoment {  // only the one that is being given
    using BuffMoment::BuffMoment;
    BuffData* buffData = nullptr;
    PlayingData* maker = nullptr;  // null for a buff without one
    void CoreCall(Core& core) override { Run(core.Buff.OnCreating, *this); }

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
};
struct Core::CoreBuff::Des : BuffMoment {
    using BuffMoment::BuffMoment;
    BuffData* buffData = nullptr;
    void CoreCall(Core& core) override { Run(core.Buff.OnDes, *this); }
};
struct Core::CoreBuff::TimeOut : BuffMoment {
    using BuffMoment::BuffMoment;
    BuffData* buffData = nullptr;
    void CoreCall(Core& core) override { Run(core.Buff.OnTimeOut, *this); }
};
struct Core::CoreBuff::Hit : BuffMoment {  // playing is hit
    using BuffMoment::BuffMoment;
    PlayingData* sender = nullptr;
    ActionData* actionData = nullptr;
    Service::Formula::Entry fdata;  // the record of the hit; hooks may change or replace it
    void CoreCall(Core& core) override { Run(core.Buff.OnHit, *this); }
};
struct Core::CoreBuff::WalkDir : BuffMoment {
    using BuffMoment::BuffMoment;
    std::vector<BlockObj*> blocks;        // where the player may walk; hooks may change it
    BlockObj* blockSelection = nullptr;   // the chosen one, which hooks may redirect
    std::int32_t walk = 0;
    void CoreCall(Core& core) override { Run(core.Buff.OnWalkDir, *this); }
};
struct Core::CoreBuff::Walking : BuffMoment {
    using BuffMoment::BuffMoment;
    BlockObj *begin = nullptr, *target = nullptr;
    std::int32_t walk = 0;
    void CoreCall(Core& core) override { Run(core.Buff.OnWalking, *this); }
};
struct Core::CoreBuff::SeleteAction : BuffMoment {
    using BuffMoment::BuffMoment;
    std::int32_t actionItemStatus = -1;
    ActionData* action = nullptr;
    void CoreCall(Core& core) override { Run(core.Buff.OnSeleteAction, *this); }
};
struct Core::CoreBuff::Action : BuffMoment {
    using BuffMoment::BuffMoment;
    ActionData* action = nullptr;
    BlockObj *begin = nullptr, *target = nullptr;
    void CoreCall(Core& core) override { Run(core.Buff.OnAction, *this); }
};
struct Core::CoreBuff::ActionDir : BuffMoment {
    using BuffMoment::BuffMoment;
    std::vector<BlockType> ignoreBlocks{BlockType::Pond, BlockType::Empty};
    ActionData* action = nullptr;
    AreaData areaData;
    std::vector<BlockObj*> blocks;       // possible targets; hooks may change it
    BlockObj* blockSelection = nullptr;  // the chosen one, which hooks may redirect
    void CoreCall(Core& core) override { Run(core.Buff.OnActionDir, *this); }
};
struct Core::CoreBuff::Endturn : BuffMoment {
    using BuffMoment::BuffMoment;
    void CoreCall(Core& core) override { Run(core.Buff.OnEndturn, *this); }
};
struct Core::CoreBuff::Startturn : BuffMoment {
    using BuffMoment::BuffMoment;
    void CoreCall(Core& core) override { Run(core.Buff.OnStartturn, *this); }
};

// ---- game activities: only the activity is told

struct GameActivityMoment : Core::CoreCenterData {
    GameActivityData* gameAct;
    std::int32_t turnIndex = 0;
    explicit GameActivityMoment(GameActivityData* g) : gameAct(g) {}

protected:
    std::vector<RuleData*> Receivers(Core::Call) override;
};

struct Core::CoreGameActivity::Creating : GameActivityMoment {
    using GameActivityMoment::GameActivityMoment;
    void CoreCall(Core& core) override { Run(core.GameActivity.OnCreating, *this); }
};
struct Core::CoreGameActivity::StartCoolDown : GameActivityMoment {
    using GameActivityMoment::GameActivityMoment;
    void CoreCall(Core& core) override { Run(core.GameActivity.OnStartCoolDown, *this); }
};
