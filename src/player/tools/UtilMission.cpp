/*
 * Fills the mission board, takes claims and runs the bonus bar. The board exists twice: as entries
 * in the player's record, and as a list of views on those entries that the rest of the class hands
 * out. Initialize builds the views from the record, and later additions and removals have to
 * change both. GenerateMissions fills the free places, ClaimMission turns a finished mission into
 * bonus points, and ClaimBonusMission spends them. Methods that change the record also call
 * modify(), some of them through Stamp().
 */
#include "player/tools/UtilMission.h"

#include <algorithm>

#include "engine/Random.h"
#include "foundation/time/Time.h"
#include "foundation/tools/CakeRandom.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "player/record/InstanceID.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsMemo.h"
#include "player/views/Inventory.h"

namespace {

using Row = Mission::MissionData;
using Pool = std::vector<const Row*>;

// Missions of a higher level are drawn more often.
const Row* Draw(Pool& pool) {
    if (pool.empty()) return nullptr;
    std::vector<double> weights;
    // The 1 added keeps missions of level 0 in the draw: levels 0 and 4 get the weights 1 and 5.
    for (const Row* mission : pool) weights.push_back(mission->LevelUnlock + 1);
    const auto drawn = pool.begin() + CakeRandom::ChooseRandomIndex(weights);
    const Row* mission = *drawn;
    // Taking the drawn row out keeps it from being drawn twice from this pool, and lets the loop
    // in DrawChallenge come to an end.
    pool.erase(drawn);
    return mission;
}
Pool Offered(Row::ChallengeType type) {
    const Row::List offered = Row::GetMissionByChallengeType(type);
    return {offered.begin(), offered.end()};
}

}  // namespace

OwnerTools::ObjectUtility* UtilMission::Initialize(User::UserData& user) {
    ObjectUtility::Initialize(user);
    // An entry that is not available gets no view but stays in the record, where it still takes up
    // a place when GenerateMissions counts.
    for (const auto& entry : Model().MissionDatas)
        if (const UserMissionData mission(entry, user); mission.Avalible()) MissionDatas().push_back(mission);
    return this;
}
User::Model::Mission& UtilMission::Model() const { return m_userProperty().GameData.Progression.Mission; }
UtilMission::List& UtilMission::MissionDatas() const { return m_userData->Progression->Mission.MissionDatas; }

// ---- The board

void UtilMission::GenerateMissions(std::int32_t totalMission, bool isForceRefresh) {
    if (!FeatureUnlocking::isUnlockedMission()) return;
    modify();
    if (isForceRefresh) RemoveAllMissions();
    const std::int32_t tier = Model().MissionRate;
    // An empty board at rate 0 is what ResetPerDay leaves behind. Once the rate has risen, a
    // cleared board is filled by drawing alone.
    if (Model().MissionDatas.empty() && tier == 0)
        for (const Row* daily : Row::GetStaticMission())
            if (!isRepeatMission(daily->ID)) AddMission(*daily, 0, {});

    Pool general = Offered(Row::ChallengeType::general);
    // Rows with different IDs may measure the same counter, so the keys are compared as well.
    const auto isThere = [this](const Row* wanted) {  // also under another ID
        return std::ranges::any_of(MissionDatas(), [&](const auto& each) { return each.MissionData()->MemoKey == wanted->MemoKey; });
    };
    std::erase_if(general, [&](const Row* mission) { return isRepeatMission(mission->ID) || isThere(mission); });
    const Pool spare = Offered(Row::ChallengeType::general);  // used again once all are on the board
    // Each pass adds one mission or returns, so the loop ends. With totalMission at 5 and three
    // daily missions on the board, two are drawn.
    for (int challenges = 0; std::int32_t(Model().MissionDatas.size()) < totalMission;) {
        const bool isChallenge = float(challenges) < GameConfigData::missionConfig.max_challengemissionpertimes &&
                                 engine::RandomUnit() < GameConfigData::missionConfig.challengeRate;
        std::string characterID;
        // When no challenge fits, the place goes to a general mission and the challenge is not
        // counted.
        if (const Row* mission = isChallenge ? DrawChallenge(characterID) : nullptr) {
            ++challenges;
            AddMission(*mission, tier, characterID);
        } else if (const Row* usual = general.empty() ? (spare.empty() ? nullptr : spare.front()) : Draw(general)) {
            AddMission(*usual, tier, {});
        } else {
            return;  // the tables offer nothing at this level
        }
    }
}

// One not on the board yet, for a hero that the player owns.
const Row* UtilMission::DrawChallenge(std::string& characterID) const {
    Pool pool = Offered(Row::ChallengeType::challenge);
    std::erase_if(pool, [&](const Row* mission) { return isRepeatMission(mission->ID); });
    // Rows that none of the player's heroes can take are dropped and the next is drawn.
    // characterID is written only when a mission is found.
    while (const Row* mission = Draw(pool)) {
        const auto heroes = HeroesFor(*mission);
        if (heroes.empty()) continue;
        characterID = engine::AnyOf(heroes);
        return mission;
    }
    return nullptr;
}
// "all" among the wanted IDs admits each hero the player owns. An empty result means that the
// mission cannot be given.
std::vector<std::string> UtilMission::HeroesFor(const Row& mission) const {
    std::vector<std::string> heroes;
    const auto wanted = mission.CharacterIDs();
    for (const auto& hero : m_userData->Inventory->Characters)
        if (std::ranges::count(wanted, "all") || std::ranges::count(wanted, hero.CharacterID())) heroes.push_back(hero.CharacterID());
    return heroes;
}

// The order matters: the entry has to be in the record before a view can be made on it, and the
// view is needed to measure the start. That start is stored in the entry, so the mission can later
// be measured from the same point.
UtilMission::UserMissionData UtilMission::AddMission(const Row& row, std::int32_t tier, const std::string& characterID) {
    modify();
    const auto& entry = Model().MissionDatas.Add({.MissionID = row.ID,
                                                  .InstanceID = User::GenarateInstanceID(User::InstancePrefix::mission),
                                                  .SpecificCharacterID = characterID,
                                                  .Tier = tier});
    const UserMissionData mission(entry, *m_userData);
    entry->StartValue = mission.Request(MemoRequestData::fromNow).StartValue;  // only progress from now on counts
    MissionDatas().push_back(mission);
    return mission;
}
// Only challenge rows are tied to the hero; the others get an empty ID.
void UtilMission::FixMissions(const std::vector<const Row*>& rows, const std::string& characterID) {
    RemoveAllMissions();
    for (const Row* row : rows) AddMission(*row, 0, row->challengeType == Row::ChallengeType::challenge ? characterID : std::string());
}
void UtilMission::RemoveMissions(const List& missions) {
    modify();
    // The loop runs over a copy, because the caller may pass the board's own list, which shrinks
    // with each removal.
    for (const UserMissionData& mission : List(missions)) {
        Model().MissionDatas.Remove(mission.GetEntry());
        std::erase(MissionDatas(), mission);
    }
}
void UtilMission::RemoveAllMissions() {
    modify();
    Model().MissionDatas.clear();
    MissionDatas().clear();
}
// Bonus points are left alone. The empty board and rate 0 let the next GenerateMissions add the
// daily missions.
void UtilMission::ResetPerDay() {
    RemoveAllMissions();
    Model().MissionRate = 0;
    DrawReward();
    Stamp();
}

// The caller makes sure that the mission is completed and not yet claimed, since each call adds
// its points again. The mission stays on the board, marked as claimed.
void UtilMission::ClaimMission(const UserMissionData& mission) {
    modify();
    mission.Raw().IsClaimed = true;
    m_tools()->Memo->AddMemo(MemoKey::Metagame::Progression::complete_mission, 1);
    AddBonusPoint(mission.MissionData()->BonusPoint);
}
std::int32_t UtilMission::MissionNotifCount() const {
    return std::int32_t(std::ranges::count_if(
        MissionDatas(), [](const UserMissionData& mission) { return !mission.IsClaimed() && mission.requestData().isCompleted(); }));
}
// Searches the record, so entries without a view are found too.
bool UtilMission::isRepeatMission(std::string_view missionID) const {
    return bool(Model().MissionDatas.Find([&](const User::Model::MissionData& mission) { return mission.MissionID == missionID; }));
}

// ---- The bonus

void UtilMission::Stamp() {
    modify();
    Model().Timestamp = Service::Time::TimeServer::master.UnixTime();
}
void UtilMission::AddBonusPoint(std::int32_t points) {
    Model().BonusPoint += points;
    Stamp();
}
void UtilMission::AddMissionRate() {
    Model().MissionRate = std::min(Model().MissionRate + 1, GameConfigData::missionBonus.max_missionrate);
    Stamp();
}
// The index is stored, so the reward stays the same until the next draw. Callers see to modify().
void UtilMission::DrawReward() { Model().RewardIndex = engine::RandomWhole(0, std::int32_t(Row::GetMissionBonusRewardData().size())); }
// Without the test for a price above 0, a price of 0 would make the bar full at all times.
bool UtilMission::IsBonusFull() const {
    const std::int32_t price = GameConfigData::missionBonus.max_bonuspoint;
    return price > 0 && Model().BonusPoint >= price;
}
void UtilMission::ClaimBonusMission() {
    if (!IsBonusFull()) return;
    // Points beyond the price are kept: with a price of 100, 130 points leave 30.
    AddBonusPoint(-GameConfigData::missionBonus.max_bonuspoint);
    DrawReward();
}
