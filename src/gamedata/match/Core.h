// The hooks through which a rule takes part in a match: one slot for each moment of play that a rule may care about.
//
//     action.calculate.Action.OnHit = [row = &action](Core::CoreAction::Hit& e) { ... };    // decides, on one client
//     action.caster.Action.OnCreating = [row = &action](Core::CoreAction::Creating& e) { ... };   // shows, on every client
//
// Every row of actions, environments, buffs and game activities has two such sets and uses the part of its own family.
// A slot holds one handler; binding it again replaces the first. Handlers capture the plain pointer of their row and look
// up everything else when they run. The arguments of each moment are defined in match/effects/core/Contexts.h, and
// match/effects/core/CoreTrigger.h passes them to the rows.
#pragma once
#include <functional>

struct Core {
    enum class Call { calculate, caster };

    struct CoreCenterData;  // what every moment has in common

    struct CoreAction {
        struct Awake;
        struct Creating;
        struct Hit;
        struct ActionDir;
        struct ActionTargetDir;
        struct ActionAnim;
        std::function<void(Awake&)> OnAwake;
        std::function<void(Creating&)> OnCreating;
        std::function<void(Hit&)> OnHit;
        std::function<void(ActionDir&)> OnActionDir;
        std::function<void(ActionTargetDir&)> OnActionTargetDir;
        std::function<void(ActionAnim&)> OnActionAnim;
    } Action;

    struct CoreEnvironment {
        struct OpenBlock;
        struct Creating;
        struct Hit;
        struct CheckIn;
        struct CheckOut;
        struct Endturn;
        struct Startturn;
        struct SeleteAction;
        std::function<void(OpenBlock&)> OnOpenBlock;
        std::function<void(Creating&)> OnCreating;
        std::function<void(Hit&)> OnHit;
        std::function<void(CheckIn&)> OnCheckIn;
        std::function<void(CheckOut&)> OnCheckOut;
        std::function<void(Endturn&)> OnEndturn;
        std::function<void(Startturn&)> OnStartturn;
        std::function<void(SeleteAction&)> OnSeleteAction;
    } Environment;

    struct CoreBuff {
        struct OpenBlock;
        struct Creating;
        struct Des;
        struct TimeOut;
        struct Hit;
        struct WalkDir;
        struct Walking;
        struct SeleteAction;
        struct Action;
        struct ActionDir;
        struct Endturn;
        struct Startturn;
        std::function<void(OpenBlock&)> OnOpenBlock;
        std::function<void(Creating&)> OnCreating;
        std::function<void(Des&)> OnDes;
        std::function<void(TimeOut&)> OnTimeOut;
        std::function<void(Hit&)> OnHit;
        std::function<void(WalkDir&)> OnWalkDir;
        std::function<void(Walking&)> OnWalking;
        std::function<void(SeleteAction&)> OnSeleteAction;
        std::function<void(Action&)> OnAction;
        std::function<void(ActionDir&)> OnActionDir;
        std::function<void(Endturn&)> OnEndturn;
        std::function<void(Startturn&)> OnStartturn;
    } Buff;

    struct CoreGameActivity {
        struct Creating;
        struct StartCoolDown;
        std::function<void(Creating&)> OnCreating;
        std::function<void(StartCoolDown&)> OnStartCoolDown;
    } GameActivity;
};
