// Festivals: days with special objects on the islands, special gifts and chests, or snow. A row each; they repeat every year,
// and may span the new year.
//
//     for (const Festival::FestivalData* festival : Festival::FestivalData::GetCurrentFestivals()) ...
//
// Their effects are implemented in screens/progression/festivals/FestivalManager.h.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/match/LaunchMode.h"
#include "gamedata/reward/GameReward.h"

struct ActionData;
namespace Festival {

struct FestivalData : GameDataTools {
    ENUM_IN_CLASS(EventType, none, environment_reward, dig_bonus, selectmap, reward_x2, hiteffect)

    struct FestivalConfig {
        struct ItemDrop {
            std::string actionID;
            std::int32_t chance = 0;  // weight among the others
            FIELDS(actionID, chance);
        };

        std::string environmentID;  // scattered over the island
        std::int32_t environmentMax = 0;
        std::string gachaID;                             // the chest beside the missions
        std::string dailyID, dailyRewardIcon;            // a day of the daily gifts
        std::vector<RawReward> dailyRewards;             // and its rewards
        std::vector<std::string> blockIDs;               // blocks with more to dig up
        std::vector<ItemDrop> itemDrops;
        std::int32_t chance = 0;  // per cent of matches that are played on these maps
        std::vector<std::string> maps;
        FIELDS(environmentID, environmentMax, gachaID, dailyID, dailyRewardIcon, dailyRewards, blockIDs, itemDrops, chance, maps);
    };

    EventType m_EventType{};
    Service::DateTime DatetimeStart, DatetimeEnd;  // both at 00:00: the end is the first day without it
    std::vector<LaunchMode::LaunchType> InGameLaunchTypes;  // ways into a match that it affects; none: all
    FestivalConfig Config;

    const std::string& FestivalID() const { return ID; }
    bool isInEventTime() const;  // by the server's clock
    Service::DateTime NextEnd() const;
    const GameReward::RewardData::List& DailyRewards() const { return m_dailyRewards; }
    // Switches it on or off by hand, until the tables are loaded again.
    void FixEventStartIn(std::int32_t seconds) { FixEventIn(seconds, true); }
    void FixEventEndIn(std::int32_t seconds) { FixEventIn(seconds, false); }

    static inline Records<FestivalData> FestivalDatas{"FestivalID"};
    static void InitDataTable(const GameDataTable& table) { FestivalDatas.Load(table); }
    static FestivalData* GetFestivalData(std::string_view id) { return FestivalDatas.Find(id); }
    static std::vector<const FestivalData*> GetCurrentFestivals();

    COLUMNS(m_EventType);
    bool PushData(const GameData&);

private:
    void FixEventIn(std::int32_t seconds, bool isOn);
    GameReward::RewardData::List m_dailyRewards;
    std::optional<bool> fixed;
};

}  // namespace Festival
