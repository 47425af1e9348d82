// A player's progress: experience, missions, ranks, passes, and which rewards were claimed.
#pragma once
#include "foundation/tools/NodeBooking.h"
#include "player/record/List.h"

namespace User::Model {

struct MissionData {  // an active mission
    std::string MissionID;
    std::string InstanceID;           // "MI-.."
    std::string SpecificCharacterID;  // the hero that it is bound to, or none
    std::int32_t Tier = 0;
    double StartValue = 0;  // its counter's value when the mission began
    bool IsClaimed = false;
    FIELDS(MissionID, InstanceID, SpecificCharacterID, Tier, StartValue, IsClaimed);
};
struct Mission {  // the mission board
    std::int32_t BonusPoint = 0;
    std::int32_t MissionRate = 0;  // the tier of new missions; 0 after the daily reset
    std::int32_t RewardIndex = 0;  // the current one of the bonus rewards; drawn each day, and after each claim
    std::int64_t Timestamp = 0;    // unix seconds of the last bonus update
    List<MissionData> MissionDatas;
    FIELDS(BonusPoint, MissionRate, RewardIndex, Timestamp, MissionDatas);
};

struct SeasonRank {
    std::string SeasonRankID;
    std::int64_t LastUpdate = 0;  // unix seconds
    std::int32_t Rank = 0;        // rank points when the best rank of the season last rose
    bool IsCliam = false;         // the reward at the season's end was taken
    std::vector<std::int32_t> CliamsRankUp;  // ranks whose first-time reward was taken
    FIELDS(SeasonRankID, LastUpdate, Rank, IsCliam, CliamsRankUp);
};
struct BattlePass {
    std::string BattlePassID;
    std::int32_t Point = 0;
    std::int64_t LastUpdate = 0;  // unix seconds
    bool IsUnlockPremium = false;
    std::vector<std::string> CliamIDs;  // levels whose reward was taken
    FIELDS(BattlePassID, Point, LastUpdate, IsUnlockPremium, CliamIDs);
};

struct Progression {
    std::int32_t Exp = 0;
    Model::Mission Mission;
    std::vector<Service::Node> Stamina;      // by hero: points used since the daily reset
    std::vector<Service::Node> Achievement;  // by achievement: tiers claimed
    std::vector<Service::Node> Mvp;          // by title: how often it was won
    List<Model::SeasonRank> SeasonRank;
    List<Model::BattlePass> BattlePass;
    std::vector<Service::Node> Stats;        // by name: RankExp, PlayCount, WinCount ..
    std::vector<std::int32_t> LevelCliamsReward, LevelMissionCliamsReward;  // levels whose rewards were taken
    FIELDS(Exp, Mission, Stamina, Achievement, Mvp, SeasonRank, BattlePass, Stats, LevelCliamsReward, LevelMissionCliamsReward);
};

}  // namespace User::Model
