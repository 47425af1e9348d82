// What the local player did in this match, counted by name. Rewards, statistics and the player's title read it at the end.
#pragma once
#include <map>
#include <string>
#include <string_view>
#include <vector>

struct ActionData;
namespace GameReward {
struct RewardData;
}

namespace MatchEvent {

void Save(std::string_view name, double amount = 1);  // also for the player's record
void SaveOnce(std::string_view name, double value);  // the first value stays
double Get(std::string_view name);
bool isHave(std::string_view name);

void TrackGameActivity(const std::string& id);
void TrackEnvironment(const std::string& id);
const std::map<std::string, std::int32_t, std::less<>>& GameActivities();
const std::map<std::string, std::int32_t, std::less<>>& Environments();

// What the player picked up, to keep when the match is over.
void AddSpecialItem(const GameReward::RewardData&);
const std::vector<GameReward::RewardData>& SpecialItems();

void CountHit(const ActionData&);          // the player hit somebody with it
void CountMemo(const std::string& path);   // for the player's record, below "arena/@character/"

}  // namespace MatchEvent
