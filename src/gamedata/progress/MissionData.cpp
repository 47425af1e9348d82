/*
 * Turns table rows into missions and achievements, and picks the missions that suit the signed-in
 * player's level. Both kinds read their tier values through Tiers::Read(), outside the usual
 * columns, and both fall back to the same default icon when they have no picture of their own.
 */
#include "gamedata/progress/MissionData.h"

#include <stdexcept>

#include "core/NumberText.h"
#include "foundation/text/String.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/store/Store.h"

namespace Mission {

void Tiers::Read(const std::string& cell) {
    Values.clear();
    for (const std::string_view part : Service::String::Split(cell, ',')) {
        const auto value = core::ReadNumber(core::Trimmed(part));
        // The cast drops a fraction, so 2.5 differs from 2 and is refused, while "10, 20" gives 10
        // and 20.
        if (!value || *value != std::int32_t(*value))
            throw std::runtime_error("Values: \"" + std::string(part) + "\" is not a whole number");
        Values.push_back(std::int32_t(*value));
    }
}

bool MissionData::PushData(const GameData& row) {
    initData(row, "ID");
    // Leaves before the cells below are parsed, so a wrong tier value in a disabled row throws
    // nothing.
    if (!isEnable) return false;
    ReadColumns(row);
    if (const std::string& values = row.GetValue("DefineValue"); !values.empty())
        core::FromJson(values, DefineValue, {.file = "DefineValue"});
    row.GetValue("ChallengeType", challengeType);
    Read(row.GetValue("Values"));
    return true;
}

std::vector<std::string> MissionData::CharacterIDs() const {
    std::vector<std::string> ids;
    // Without text the list stays empty; "all" is returned as it stands, for the caller to expand.
    if (const std::string& text = Formula()["characterIDs"].Text; !text.empty())
        for (const std::string_view id : Service::String::Split(text, ',')) ids.emplace_back(core::Trimmed(id));
    return ids;
}

engine::Texture* MissionData::DisplayIcon() const {
    engine::Texture* own = IconID.empty() ? nullptr : LoadAssetsCenter::LoadImage(IconID);
    return own ? own : Store::GUI().img.icon_MissionDefault.Get();
}

MissionData::List MissionData::GetMissionByChallengeType(ChallengeType type) {
    List offered;
    const std::int32_t level = SignedInPlayer::Get().Level();
    for (MissionData* mission : MissionDatas.All())
        if (mission->challengeType == type && mission->LevelUnlock <= level) offered.push_back(mission);
    return offered;
}

GameReward::RewardData::List MissionData::GetMissionBonusRewardData() {
    return GameReward::RewardData::JsonToRewards(GameConfigData::missionBonus.rewards);
}

bool AchievementData::PushData(const GameData& row) {
    initData(row, "ID");
    if (!isEnable) return false;
    ReadColumns(row);
    Read(row.GetValue("Values"));
    return true;
}

const GameReward::RewardData* AchievementData::Reward(std::int32_t tier) const {
    const auto& rewards = m_Rewards.All();
    // Limited by both tiers and rewards: with 3 tiers and 2 rewards, last is 1 and tier 2 gets the
    // second reward. At -1 there is nothing to index, and std::clamp() would have its bounds
    // reversed.
    const std::int32_t last = std::min(MaxTier(), std::int32_t(rewards.size())) - 1;
    return last < 0 ? nullptr : &rewards[std::size_t(std::clamp(tier, 0, last))];
}

engine::Texture* AchievementData::DisplayIcon() const {
    engine::Texture* own = LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::AchievementIcon, ID);
    return own ? own : Store::GUI().img.icon_MissionDefault.Get();
}

}  // namespace Mission
