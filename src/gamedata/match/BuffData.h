// Effects that last some turns on a player, a row each: shields, stuns, marks.
//
//     BuffData* stun = BuffData::Find(BuffEffect::stun);
//     if (buff->IsAffect(Affect::unmove)) ...
#pragma once
#include "core/Above.h"
#include "gamedata/match/RuleData.h"

namespace engine {
class Texture;
}

ENUM(BuffEffect, none, barrier, speed, poison, silent, leafarmor, walkingspace, actionspacetype, hunt, absorb, beer, energybooster, prison,
     counter, dizzy, stun, fly, voodoo, beetleforce, overload, dope, reduceregen, hawkeye, huntermark, blind, energyleak, lure,
     freeabilityid, pitfalltrap)
ENUM(Addition, None, Negative, Positive)
ENUM(BuffType, Normal, Exclusive, System)
ENUM(Affect, silent, blockdmg, drunk, unmove, dizzy, stun, outworld, freeability, overload, yippodope, reduceregen, skipAction, skipWalk,
     unhide, hide, hawkeye, electricbulletreload)

struct BuffData : RuleData {
    std::string Model;  // the prop that the holder wears meanwhile; may be empty
    ::BuffEffect BuffEffect{};
    ::Addition Addition{};
    ::BuffType BuffType{};
    bool DisplayDuration = false, DisplayBuff = false;
    std::vector<std::string> Affects;

    const std::string& BuffID() const { return ID; }
    bool IsAffect(Affect) const;
    engine::Texture* BuffIcon() const;

    static inline Records<BuffData> BuffDatas{"BuffID"};
    static void InitDataTable(const GameDataTable& table) { BuffDatas.Load(table); }
    static BuffData* GetBuffDataData(std::string_view id) { return BuffDatas.Find(id); }
    static BuffData* Find(::BuffEffect);  // the first of its kind

    COLUMNS(Model, BuffEffect, Addition, BuffType, DisplayDuration, DisplayBuff, Affects);
    static inline core::Above<void(BuffData&)> InitLauncher;  // binds the hooks of a row
    bool PushData(const GameData&);
};
