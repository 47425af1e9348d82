// The player's rewards for a match: shown at its end, then granted.
#pragma once
#include <optional>

#include "gamedata/progress/ProgressSystem.h"
#include "gamedata/reward/MatchResult.h"

namespace GameReward::Endgame {

struct EndgameRewardData {
    struct ProgressRewardData {
        ProgressSystem::LevelData LvPlayer, LvCharacter;
        bool isRankUp = false;
        std::int32_t RankExp = 0, RankExp_Bonus = 0;  // rank points, and the part of them that flags saved
        std::int32_t BattlePass = 0;
    };
    struct WinningStreakRewardData {
        std::int32_t RankExp = 0, BattlePass = 0, MissionBonus = 0, GiftCoin = 0;
    };
    struct Standing {  // what the player had before the match
        std::int32_t Coin = 0, Gem = 0, Exp = 0, CharacterExp = 0, RankExp = 0;
    };

    MatchResult Match;
    std::string CharacterID;      // the hero who played
    bool isCharacterExp = false;  // the player owns the hero, who gains experience
    bool isBlessing = false;      // the full reward is paid
    std::int32_t AllRampagePoints = 0;
    RewardData::List Resources;   // one for each currency
    RewardData::List ItemBag;
    ProgressRewardData ProgressReward;
    std::optional<WinningStreakRewardData> WinningStreakReward;
    Standing Previous;

    RewardData::List GetSummaryRewards() const {
        RewardData::List all = Resources;
        all.insert(all.end(), ItemBag.begin(), ItemBag.end());
        return RewardData::MergeResourceBytype(all);
    }
};

}  // namespace GameReward::Endgame
