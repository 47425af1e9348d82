/*
 * Sends one moment of play to the rules that Receivers names, and tells the starter when they are
 * done. CallEvent stores the phase, opens a count if a callback was given, calls each receiver's
 * core through Tell, and closes its own share in End. A hook that needs time calls Hold before
 * End, and the last share to close runs the callback.
 */
#include "match/effects/core/CoreTrigger.h"

#include "engine/Log.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"

CoreListeners& CoreListeners::Get() {
    static CoreListeners listeners;
    return listeners;
}

// Counts what is still running: the call itself, and each hook that asked for time.
struct Core::CoreCenterData::Finish {
    int open = 1;
    callback then;

    void Close() {
        if (--open > 0 || !then) return;
        std::exchange(then, {})();
    }
};

void Core::CoreCenterData::Begin(callback onfinish) {
    finish = std::make_shared<Finish>();
    finish->then = std::move(onfinish);
}

// True means that a hook still holds the moment and the callback will run later. With two holds,
// `open` is 3: this close leaves 2, and the second release reaches 0 and runs it.
bool Core::CoreCenterData::End() {
    const auto ending = std::exchange(finish, {});
    if (!ending) return false;
    const bool isOpen = ending->open > 1;
    ending->Close();
    return isOpen;
}

Core::CoreCenterData::callback Core::CoreCenterData::Hold() {
    if (!finish) return [] {};
    ++finish->open;
    // Copies of the returned function share the inner pointer, so however often they are called,
    // one hold closes once.
    return [held = std::make_shared<std::shared_ptr<Finish>>(finish)] {
        if (const auto finish = std::exchange(*held, {})) finish->Close();
    };
}

bool Core::CoreCenterData::CallEvent(Call phase, callback onfinish) {
    m_call = phase;
    if (onfinish) Begin(std::move(onfinish));
    Tell(phase);
    return End();
}

void Core::CoreCenterData::Tell(Call phase) {
    for (RuleData* rule : Receivers(phase)) CoreCall(rule->GetCore(phase));
}

std::vector<RuleData*> ActionMoment::Receivers(Core::Call) {
    if (!action) engine::LogError("This Package action == null !!");
    return action ? std::vector<RuleData*>{action} : std::vector<RuleData*>();
}

std::vector<RuleData*> GameActivityMoment::Receivers(Core::Call) {
    if (!gameAct) engine::LogError("This Package action == null !!");
    return gameAct ? std::vector<RuleData*>{gameAct} : std::vector<RuleData*>();
}

std::vector<RuleData*> BuffMoment::Receivers(Core::Call phase) {
    if (!playing) engine::LogError("This Package buff == null !!");
    return playing ? CoreListeners::Get().buffs(*playing, phase) : std::vector<RuleData*>();
}

std::vector<RuleData*> EnvironmentMoment::Receivers(Core::Call phase) {
    if (!block) engine::LogError("This Package block == null !!");
    return block ? CoreListeners::Get().environments(*block, phase) : std::vector<RuleData*>();
}
