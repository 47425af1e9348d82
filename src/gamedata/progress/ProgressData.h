// The level tables of players and heroes: how much experience a level takes, and its reward.
//
//     PlayerProgressData::GetByLv(5)->Reward()
//
// Records store only experience; ProgressSystem converts it to levels.
#pragma once
#include <optional>

#include "gamedata/GameDataTools.h"
#include "gamedata/reward/RewardCell.h"

struct MissionProgressData {
    std::int32_t MissionDurationDay = 0;  // days after the creation of the account in which the reward can be had; 0: never
    std::vector<RawReward> MissionReward;
    FIELDS(MissionDurationDay, MissionReward);
};

struct ProgressData : GameDataTools {
    std::int32_t Lv = 0, Exp = 0;  // Exp: total experience needed for the level

    const GameReward::RewardData* Reward() const { return m_Reward.One(); }  // none for levels without one
    std::optional<MissionProgressData> MissionReward() const;
    static std::optional<MissionProgressData> GetMissionRewardData(std::string_view rawJson);

    COLUMNS(Exp);
    bool PushData(const GameData&);  // every row counts, enabled or not

private:
    RewardCell m_Reward;
};

// One table of levels, the first row being level 1.
template <class Row> struct LevelTable : ProgressData {
    static inline Records<Row> Rows{"Lv"};
    static inline std::vector<std::int32_t> EXPs;

    static void InitDataTable(const GameDataTable& table) {
        Rows.Load(table);
        EXPs.clear();
        for (const Row* row : Rows.All()) EXPs.push_back(row->Exp);
    }
    // For levels beyond the table, the last row; none below 1.
    static Row* GetByLv(std::int32_t level) {
        const auto& all = Rows.All();
        return level < 1 || all.empty() ? nullptr : all[std::min(std::size_t(level), all.size()) - 1];
    }
};

struct PlayerProgressData : LevelTable<PlayerProgressData> {
    static inline auto& PlayerProgressDatas = Rows;
    static std::int32_t PlayerMaxExp();  // the maximum for any player
};
struct CharacterProgressData : LevelTable<CharacterProgressData> {
    static inline auto& CharacterProgressDatas = Rows;
    static std::int32_t CharacterMaxExp();
};
