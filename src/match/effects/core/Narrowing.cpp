// Moments that only some of the rules on a block, or of a player, are told of.
#include <algorithm>

#include "gamedata/match/BuffData.h"
#include "match/board/BlockObj.h"
#include "match/board/EnvironmentObj.h"
#include "match/effects/core/Contexts.h"

std::vector<RuleData*> Core::CoreBuff::Creating::Receivers(Call) {
    return buffData ? std::vector<RuleData*>{buffData} : std::vector<RuleData*>();
}

std::vector<RuleData*> Core::CoreEnvironment::Creating::Receivers(Call phase) {
    std::vector<RuleData*> here = EnvironmentMoment::Receivers(phase);
    if (environmentData && (phase == Call::calculate || std::ranges::count(here, environmentData) > 0)) return {environmentData};
    return here;
}

std::vector<RuleData*> Core::CoreEnvironment::CheckIn::Receivers(Call phase) {
    std::vector<RuleData*> here = EnvironmentMoment::Receivers(phase);
    if (lockFocus && std::ranges::count(here, lockFocus) > 0) return {lockFocus};
    return here;
}

// A player has arrived. What an action left there comes first, and may take its time; nature, events and the flag follow.
void Core::CoreEnvironment::CheckIn::Tell(Call phase) {
    if (phase == Call::calculate) return EnvironmentMoment::Tell(phase);
    const auto others = [after = *this, at = engine::Ref<BlockObj>(block), done = Hold()]() mutable {
        for (const SummonType kind : {SummonType::natural, SummonType::gameactivity, SummonType::flagwinner})
            if (at && !*after.isThrownOn) after.TellKind(kind);
        done();
    };
    CheckIn first = *this;
    first.Begin(others);
    first.TellKind(SummonType::action);
    first.End();
}

// Of several, one is the main one: only that one may be limited to its first visitor, or left out.
void Core::CoreEnvironment::CheckIn::TellKind(SummonType kind) {
    std::vector<EnvironmentObj*> here = block->EnvironmentInBlock.GetParentEnvironmentObjs(kind);
    if (here.empty()) return;
    const auto main = std::ranges::find_if(here, [](const EnvironmentObj* e) { return !e->ev.IsCanOverlap; });
    const engine::Ref<EnvironmentObj> chosen = main == here.end() ? here.front() : *main;
    for (const engine::Ref<EnvironmentObj> other : std::vector<engine::Ref<EnvironmentObj>>(here.begin(), here.end()))
        if (other && other != chosen) CoreCall(other->ev.caster);
    if (!chosen || chosen->IsCheckedIn || (lockFocus && lockFocus != &chosen->ev)) return;
    if (chosen->IsOnceCheckIn) chosen->IsCheckedIn = true;
    CoreCall(chosen->ev.caster);
}
