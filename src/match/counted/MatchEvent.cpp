/*
 * Keeps the match's tallies in memory, by name or ID, next to the list of special items. Save and
 * CountMemo also pass their amounts on to MatchDoors for the lasting record, while the other
 * counters stay here. The containers are emptied together by the callback given to MatchReset. The
 * getters for activities, environments and items return references to the live containers, so a
 * caller that needs them after a reset has to copy them.
 */
#include "match/counted/MatchEvent.h"

#include "gamedata/match/ActionData.h"
#include "gamedata/reward/GameReward.h"
#include "match/MatchReset.h"
#include "match/event/EventKey.h"
#include "match/view/MatchDoors.h"
#include "match/view/MatchView.h"

namespace MatchEvent {
namespace {

std::map<std::string, double, std::less<>> counts;
std::map<std::string, std::int32_t, std::less<>> activities, environments;
GameReward::RewardData::List specialItems;
const bool isReset = MatchReset::Add([] {
    specialItems.clear();
    counts.clear();
    activities.clear();
    environments.clear();
});

}  // namespace

void Save(std::string_view name, double amount) {
    counts[std::string(name)] += amount;
    MatchDoors::Get().countMemo("arena/@character/matchevent/" + std::string(name), amount);
}
// A value of 2 followed by 5 leaves 2. Nothing is passed on to the record.
void SaveOnce(std::string_view name, double value) { counts.try_emplace(std::string(name), value); }
// An unknown name reads as 0 and is not inserted, so asking for a value never makes isHave true.
double Get(std::string_view name) { return isHave(name) ? counts.find(name)->second : 0; }
bool isHave(std::string_view name) { return counts.find(name) != counts.end(); }

void TrackGameActivity(const std::string& id) { ++activities[id]; }
void TrackEnvironment(const std::string& id) { ++environments[id]; }
const std::map<std::string, std::int32_t, std::less<>>& GameActivities() { return activities; }
const std::map<std::string, std::int32_t, std::less<>>& Environments() { return environments; }

void AddSpecialItem(const GameReward::RewardData& reward) {
    specialItems.push_back(reward);
    MatchView::Get().console->OpenNotice(
        {.type = NotifType::Grant, .seconds = 3, .values = Service::Formula(EventKey::reward, core::ToJson(reward.ToRaw()))});
}
const GameReward::RewardData::List& SpecialItems() { return specialItems; }

// One action can raise both counts, if it is a target shot and also works around a place.
void CountHit(const ActionData& action) {
    if (action.isDefine(DefineType::shottarget)) Save("hitshottarget");
    if (action.TargetArea.areaType == AreaType::around) Save("hitAOE");
    CountMemo("action/hit/" + action.ID);
}
void CountMemo(const std::string& path) { MatchDoors::Get().countMemo("arena/@character/" + path, 1); }

}  // namespace MatchEvent
