// His mission board: a few tasks that are filled up, claimed and, once all are done, made anew and harder. Claimed missions fill
// a bar; a full one brings a bonus.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/Progression.h"

class UtilMission : public OwnerTools::ObjectUtility {
public:
    using UserMissionData = User::Inspector::UserMissionData;
    using Row = Mission::MissionData;
    using List = std::vector<UserMissionData>;

    ObjectUtility* Initialize(User::UserData&) override;
    List& MissionDatas() const;

    // The first of a day brings the daily ones; the other places are drawn. Refreshed, all that is there goes first.
    void GenerateMissions(std::int32_t totalMission, bool isForceRefresh);
    UserMissionData AddMission(const Row&, std::int32_t tier, const std::string& characterID);
    void FixMissions(const std::vector<const Row*>&, const std::string& characterID);  // these and no others: for lessons
    void RemoveMissions(const List&), RemoveAllMissions();
    void ResetPerDay();

    void ClaimMission(const UserMissionData&);
    std::int32_t MissionNotifCount() const;  // so many can be claimed
    bool isRepeatMission(std::string_view missionID) const;

    // The bonus bar. It stays from day to day; each day draws its reward anew, and the rate begins again.
    void AddBonusPoint(std::int32_t points);
    void AddMissionRate();  // the whole board was cleared: later missions are harder
    bool IsBonusFull() const;
    void ClaimBonusMission();  // the bar begins anew, and the next bonus is drawn

private:
    User::Model::Mission& Model() const;
    const Row* DrawChallenge(std::string& characterID) const;
    std::vector<std::string> HeroesFor(const Row&) const;
    void DrawReward();
    void Stamp();
};
