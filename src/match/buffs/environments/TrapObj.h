// A trap on this client's board: it waits unseen, shows itself when somebody sets it off, and bursts a moment later.
//
//     if (TrapObj* trap = TrapObj::Of(object)) trap->Unhide();       // it was found
//
// The results are decided by the client that sets it off, and sent with its event. A trap bursts once: a second player who
// sets it off meanwhile waits for the end of the first burst.
#pragma once
#include "gamedata/match/TrapOption.h"
#include "match/board/EnvironmentObj.h"
#include "match/effects/core/Contexts.h"

class TrapObj : public EnvironmentObj::Part {
public:
    explicit TrapObj(EnvironmentObj& e) : object(e) {}
    static TrapObj* Of(EnvironmentObj*);  // null for null, and for anything but a trap

    static TrapOption GetTrapOption(const EnvironmentData&);
    static void CalculateOption(EnvironmentData&, Core::CoreEnvironment::CheckIn&);

    void OnTrigger(const Core::CoreEnvironment::CheckIn&, std::function<void()> finish);
    bool IsTriged() const { return isTrigger; }

    void Unhide();    // everybody sees it from now on
    void FixAwake();  // armed and visible to all: it was placed under a player
    bool isJumped = false;  // a spring has caught a player whom another one threw

private:
    struct Burst;
    struct Kind;
    static const Kind& KindOf(const EnvironmentData&);

    EnvironmentObj& object;
    bool isTrigger = false, isIgnoreStopAnimAwake = false;
    std::shared_ptr<Burst> burst;
};
