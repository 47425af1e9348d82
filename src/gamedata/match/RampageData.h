// The feats for which a match gives points, a row each.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

ENUM(RampageType, None, Hit_1, Hit_2, Hit_3, Kill, Kill_2, Kill_3, Flag, Guide, Taunt, Win, PlayEnd, Lose, Airdrop, CloverLeaf, MergeItem,
     Trap, DestoryEnvironment, HidingAllTime, PerfectSurvivor, Rune, Steal, FirstBlood, KillThemAll, Recycle, Collector, Scanner, DeadPing)

struct RampageData : GameDataTools {
    ::RampageType RampageType{};
    std::int32_t Point = 0;
    bool isGrand = false;  // announced to all players

    engine::Texture* Icon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Rampage, ID); }

    static inline Records<RampageData> RampageDatas{"RampageID"};
    static void InitDataTable(const GameDataTable& table) { RampageDatas.Load(table); }
    static RampageData* GetRampageData(std::string_view id) { return RampageDatas.Find(id); }
    // Searches by type and returns the first match, so of several rows with one type the later
    // ones are reached by ID only. Unlike the lookup by ID, it needs no null check.
    static const RampageData& GetRampageData(::RampageType type) {  // one without points, when the table has none
        // One shared object serves all types without a row: its Point is 0 and isGrand is false.
        static const RampageData none;
        for (const RampageData* row : RampageDatas.All())
            if (row->RampageType == type) return *row;
        return none;
    }

    COLUMNS(RampageType, Point, isGrand);
    bool PushData(const GameData& row) {
        initData(row, "RampageID");
        // The columns are read even when the row is disabled; the result then reports isEnable.
        ReadColumns(row);
        return isEnable;
    }
};
