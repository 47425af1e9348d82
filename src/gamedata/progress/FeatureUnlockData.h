// The player level that unlocks each part of the game, and the rewards of the match played at that level, which replace the
// usual ones.
//
//     FeatureUnlockData::LevelUnlock(FeatureDefine::playmode, "mode_team")
//
// FeatureUnlocking says whether the signed-in player has reached it.
#pragma once
#include "gamedata/GameDataTools.h"
#include "gamedata/progress/TutorialLesson.h"
#include "gamedata/reward/RewardCell.h"

ENUM(FeatureDefine, none, compete, mail, news, mission, casual, practice, champions, inventory, currency, market, pocket, blessing, manual,
     rank, chest, playmode, arena, matchReward, replay, battlepass, exchange, winstreak, progressreward, booster)

struct FeatureUnlockData : GameDataTools {
    using FeatureDefine = ::FeatureDefine;
    static constexpr std::int32_t never = 99;  // the level of features without a row

    std::int32_t LvUnlock = 0;
    std::vector<TutorialLesson> TutorialLessons;  // these explain what is unlocked, one after the other

    const std::string& TierId() const { return ID; }
    const GameReward::RewardData::List& MatchRewards() const { return m_MatchRewards.All(); }
    // Play modes and arenas are looked up by their ID; without one, any row with the feature matches.
    bool isDefine(FeatureDefine, std::string_view specificID) const;
    std::int32_t indexofDefine(FeatureDefine) const;  // its position in the row; -1 if missing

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
