// The base of those table rows that are rules of a match: actions, environments, buffs, game activities.
//
//     bool PushData(const GameData& row) {
//         initData(row, "BuffID");
//         ...
//         InitEvent(*this);                     // last, when the row's own columns are read
//         return isEnable;
//     }
//     static inline core::Above<void(BuffData&)> InitLauncher;      // the match binds the hooks of each row here
#pragma once
#include <any>
#include <map>

#include "core/Above.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/match/Core.h"

class BlockObj;

struct RuleData : GameDataTools {
    Core calculate, caster;
    bool isInitEvent = false;

    // Values that lessons and developers put in place of the table's.
    struct Debuging {
        bool isDebug = false;
        Service::Formula Formula;
        static inline std::vector<std::function<void(BlockObj&)>> Debugblockselects;  // wait for the next block that is tapped twice
    } debug;

    Core& GetCore(Core::Call phase) { return phase == Core::Call::calculate ? calculate : caster; }

    // Named functions that a rule offers to others.
    std::map<std::string, std::function<std::any(std::any)>, std::less<>> funcreturn;
    void addfunc(std::string name, std::function<std::any(std::any)> function) { funcreturn[std::move(name)] = std::move(function); }
    std::any callfunc(std::string_view name, const std::any& data = {}) const {  // nothing when there is none of that name
        const auto found = funcreturn.find(name);
        return found == funcreturn.end() ? std::any() : found->second(data);
    }

protected:
    template <class Row> void InitEvent(Row& row) {
        if (isInitEvent || !isEnable) return;
        isInitEvent = true;
        Row::InitLauncher(row);
    }
};
