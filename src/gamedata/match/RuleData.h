// The base of table rows that are rules of a match: actions, environments, buffs, game activities.
//
//     bool PushData(const GameData& row) {
//         initData(row, "BuffID");
//         ...
//         InitEvent(*this);                     // last, after reading the row's own columns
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

    // Values by which lessons and developers override the table's.
    struct Debuging {
        bool isDebug = false;
        Service::Formula Formula;
        static inline std::vector<std::function<void(BlockObj&)>> Debugblockselects;  // called with the next block that is double-tapped
    } debug;

    Core& GetCore(Core::Call phase) { return phase == Core::Call::calculate ? calculate : caster; }

    // Named functions that a rule offers to others.
    std::map<std::string, std::function<std::any(std::any)>, std::less<>> funcreturn;
    void addfunc(std::string name, std::function<std::any(std::any)> function) { funcreturn[std::move(name)] = std::move(function); }
    std::any callfunc(std::string_view name, const std::any& data = {}) const {  // empty when there is none of that name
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
