/*
 * Hides or shows nodes by the player's level and replaces the rewards of matches at unlocking
 * levels. Each element adds itself to a shared list when it wakes, and a refresh of that list
 * applies a new level to them. The reward functions read the row of a level: one overwrites a
 * finished result, the other looks up a single amount.
 */
#include "gamedata/progress/FeatureUnlocking.h"

#include <algorithm>

#include "engine/Node.h"
#include "foundation/settings/GameSetting.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/reward/EndgameRewardData.h"

using GameResource::ResourceType;
using GameReward::RewardData;
using GameReward::RewardType;

namespace {

RewardData* FindResource(RewardData::List& list, ResourceType type) {
    const auto found =
        std::ranges::find_if(list, [type](const RewardData& one) { return one.Type == RewardType::Resource && one.ResourceType == type; });
    return found == list.end() ? nullptr : &*found;
}

}  // namespace

void FeatureUnlocking::Wake() {
    // Registered first, as RefreshState() may hide the node; a refresh of the list can show it
    // again later.
    featureUnlockingObjs.emplace_back(this);
    RefreshState();
}

void FeatureUnlocking::RefreshState() {
    GetNode()->SetActive(isUnlockedFeature(Define, SpecificID) && !isAwaitingLesson(*GetNode()));
}

void FeatureUnlocking::RefreshFeatureUnlockingObjs() {
    std::erase_if(featureUnlockingObjs, [](const auto& element) { return !element; });
    // Goes over a copy, since Wake() appends to the list and would invalidate the iteration if
    // showing a node woke another element.
    for (const auto& element : std::vector(featureUnlockingObjs))
        if (element) element->RefreshState();
}

bool FeatureUnlocking::isUnlockedFeature(FeatureDefine define, std::string_view specificID) {
    return GameSetting::setting().isIgnoreLockFeature || FeatureUnlockData::isUnlocked(SignedInPlayer::Get().Level(), define, specificID);
}

// ---- Rewards of the first matches ----

bool FeatureUnlocking::isSwapReward(std::int32_t Lv) {
    return !GameSetting::setting().isIgnoreLockFeature && FeatureUnlockData::GetFeatureUnlockData(Lv);
}

void FeatureUnlocking::ServiceTools::SwapMatchReward(std::int32_t Lv, EndgameRewardData& result) {
    const FeatureUnlockData* row = FeatureUnlockData::GetFeatureUnlockData(Lv);
    if (!row) return;
    const SignedInPlayer& player = SignedInPlayer::Get();
    auto& progress = result.ProgressReward;
    for (const RewardData& reward : row->MatchRewards()) {
        if (reward.Type != RewardType::Resource) continue;
        // The amount replaces the usual one and isn't added to it: 50 with a row of 200 becomes
        // 200.
        if (RewardData* usual = FindResource(result.Resources, reward.ResourceType)) usual->Amount = reward.Amount;
        else result.Resources.push_back(reward);
        // Levels are worked out again from the player's record, which must not contain this
        // match's gain yet, or it would count twice.
        if (reward.ResourceType == ResourceType::Exp)
            progress.LvPlayer = ProgressSystem::LevelData::UpdateExp(player.Exp(), reward.Amount, ProgressSystem::ProgressType::player);
        if (reward.ResourceType == ResourceType::CharacterExp)
            progress.LvCharacter = ProgressSystem::LevelData::UpdateExp(player.CharacterExp(result.CharacterID), reward.Amount,
                                                                        ProgressSystem::ProgressType::character);
    }
    if (!isUnlockBattlePass()) progress.BattlePass = 0;
    if (!isUnlockedFeature(FeatureDefine::rank)) progress.RankExp = progress.RankExp_Bonus = 0;
}

std::int32_t FeatureUnlocking::ServiceTools::SwapResourceReward(std::int32_t Lv, std::int32_t fallback, ResourceType type) {
    const FeatureUnlockData* row = FeatureUnlockData::GetFeatureUnlockData(Lv);
    // A copy, because FindResource() takes a list that it could change; the amount is read before
    // the copy goes.
    RewardData::List rewards = row ? row->MatchRewards() : RewardData::List();
    const RewardData* reward = FindResource(rewards, type);
    return reward ? reward->Amount : fallback;
}
