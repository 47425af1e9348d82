// The mission board: a few tasks to complete and claim. Once all are done, new and harder ones follow. Claimed missions fill a bar; a
// full one brings a bonus.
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

    // The day's first call adds the daily missions; the other places are drawn. With `isForceRefresh` the board is cleared first.
    void GenerateMissions(std::int32_t totalMission, bool isForceRefresh);
    UserMissionData AddMission(const Row&, std::int32_t tier, const std::string& characterID);
    void FixMissions(const std::vector<const Row*>&, const std::string& characterID);  // these and no others: for lessons
    void RemoveMissions(const List&), RemoveAllMissions();
    void ResetPerDay();

    void ClaimMission(const UserMissionData&);
    std::int32_t MissionNotifCount() const;  // how many can be claimed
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
