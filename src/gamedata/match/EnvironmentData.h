// The objects that can be on a block, a row each: stones, fires, traps, gifts, the flag.
//
//     for (EnvironmentData* here : block.environments.GetEnvironmentData())
//         if (here->isHaveBlockEffect(BlockEffect::notmove)) ...
#pragma once
#include "core/Above.h"
#include "gamedata/match/BlockType.h"
#include "gamedata/match/BuffData.h"
#include "gamedata/match/MapTerrain.h"
#include "gamedata/match/SummonType.h"

ENUM(CallEffect, none, stone, airdrop, flagwinner, trap, firewall, sunflower, moonflower, gift, ramp, refuge, emptyblock, fakehit, flytrap,
     turretmachine, smoke, demonward, oil, keepreward, checkinbuff, viewonlyme, cricketstatue, blindinglight, pitfalltrap)

// How it is scattered over a new board. 0 means no limit.
struct EnvironmentMapConfig {
    std::int32_t minCreating = 0, maxCreating = 0;
    std::int32_t requiredDistance = 0;             // to the nearest other object
    std::int32_t maxAround = 0, maxAround_sameID = 0;  // objects on neighbouring blocks
    std::int32_t safezoneBorder = 0;               // this many outer rings stay free of it
    FIELDS(minCreating, maxCreating, requiredDistance, maxAround, maxAround_sameID, safezoneBorder);
};

struct EnvironmentData : RuleData {
    std::vector<std::string> Models;
    std::vector<::BlockEffect> BlockEffect;  // effects that it gives its block
    ::CallEffect CallEffect{};
    ::SummonType SummonType{};
    bool isOnceInBlock = false, isRampagePoint = false;
    bool IsCanOverlap = false;  // else it replaces others of its summon type
    EnvironmentMapConfig MapConfig;
    ::Addition Addition{};
    ::MapTerrain MapTerrain{};

    const std::string& EnvironmentID() const { return ID; }
    bool isHaveBlockEffect(::BlockEffect) const;
    std::int32_t Queue() const;  // environments with a lower value are notified first
    engine::Texture* Icon() const;

    static inline Records<EnvironmentData> EnvironmentDatas{"EnvironmentID"};
    static void InitDataTable(const GameDataTable& table) { EnvironmentDatas.Load(table); }
    static EnvironmentData* GetEnvironmentData(std::string_view id) { return EnvironmentDatas.Find(id); }
    static EnvironmentData* FlagWinner();
    static EnvironmentData* Firewall() { return GetEnvironmentData("env_act_1"); }
    static std::vector<EnvironmentData*> EnvironmentDataType(::SummonType);

    COLUMNS(Models, BlockEffect, CallEffect, SummonType, Addition, MapTerrain);
    static inline core::Above<void(EnvironmentData&)> InitLauncher;  // binds the hooks of a row
    bool PushData(const GameData&);
};
