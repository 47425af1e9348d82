// At which player level each part of the game opens, and what the match played at that level brings instead of its usual
// rewards.
//
//     FeatureUnlockData::LevelUnlock(FeatureDefine::playmode, "mode_team")
//
// FeatureUnlocking tells whether the signed-in player is there yet.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/progress/TutorialLesson.h"
#include "gamedata/reward/RewardCell.h"

ENUM(FeatureDefine, none, compete, mail, news, mission, casual, practice, champions, inventory, currency, market, pocket, blessing, manual,
     rank, chest, playmode, arena, matchReward, replay, battlepass, exchange, winstreak, progressreward, booster)

struct FeatureUnlockData : GameDataTools {
    using FeatureDefine = ::FeatureDefine;
    static constexpr std::int32_t never = 99;  // the level of what no row names

    std::int32_t LvUnlock = 0;
    std::vector<TutorialLesson> TutorialLessons;  // that explain what opens, one after the other

    const std::string& TierId() const { return ID; }
    const GameReward::RewardData::List& MatchRewards() const { return m_MatchRewards.All(); }
    // Play modes and arenas are asked for by their ID; without one, any row with the feature will do.
    bool isDefine(FeatureDefine, std::string_view specificID) const;
    std::int32_t indexofDefine(FeatureDefine) const;  // its place in the row; -1 when it is not there

    static inline Records<FeatureUnlockData> FeatureUnlockingDatas{"ID"};
    static void InitDataTable(const GameDataTable& table) { FeatureUnlockingDatas.Load(table); }
    static FeatureUnlockData* GetFeatureUnlockData(std::int32_t Lv);
    static FeatureUnlockData* GetFeatureUnlockData(FeatureDefine, std::string_view specificID);
    static std::int32_t LevelUnlock(FeatureDefine, std::string_view specificID);
    static bool isUnlocked(std::int32_t level, FeatureDefine define, std::string_view specificID) {
        return level >= LevelUnlock(define, specificID);
    }

    COLUMNS(LvUnlock, TutorialLessons, m_MatchRewards);
    bool PushData(const GameData&);

private:
    RewardCell m_MatchRewards;
    std::vector<std::string> m_Define, m_specificIDs;
};
