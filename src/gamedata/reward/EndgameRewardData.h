// What a match brought to the player: shown when it is over, then given to him.
#pragma once
#include "gamedata/progress/ProgressSystem.h"
#include "gamedata/reward/GameReward.h"

namespace GameReward::Endgame {

struct EndgameRewardData {
    struct ProgressRewardData {
        ProgressSystem::LevelData LvPlayer, LvCharacter;
        std::int32_t RankExp = 0, RankExp_Bonus = 0;  // rank points, and the part of them that flags have saved
        std::int32_t BattlePass = 0;
    };

    std::string CharacterID;     // who played
    RewardData::List Resources;  // one for each currency
    ProgressRewardData ProgressReward;
};

}  // namespace GameReward::Endgame
