/*
 * Answers which day a login row stands for and what it gives. The day is not stored but is the
 * row's place in the table, so reordering rows changes the days. Rewards come from the first
 * current festival that names this row and has rewards of its own, otherwise from the row.
 */
#include "gamedata/progress/DailyLoginData.h"

#include <algorithm>

#include "gamedata/delivery/LoadAssetsCenter.h"
#include "gamedata/progress/FestivalData.h"

using Festival::FestivalData;

const GameReward::RewardData::List& DailyLoginData::Rewards() const {
    for (const FestivalData* festival : FestivalData::GetCurrentFestivals())
        if (festival->Config.dailyID == ID && !festival->DailyRewards().empty()) return festival->DailyRewards();
    return m_Rewards.All();
}

std::int32_t DailyLoginData::Day() const {
    const auto& all = DailyLoginDatas.All();
    return std::int32_t(std::ranges::find(all, this) - all.begin()) + 1;
}

const GameReward::RewardData* DailyLoginData::Reward(std::int32_t tier) const {
    const auto& rewards = Rewards();
    // The tier is clamped to the list: with 3 rewards, tier -1 gives the first and tier 7 the
    // third.
    return rewards.empty() ? nullptr : &rewards[std::min(std::size_t(std::max(tier, 0)), rewards.size() - 1)];
}

DailyLoginData* DailyLoginData::GetDailyLoginData(std::int32_t day) {
    const auto& all = DailyLoginDatas.All();
    // With 7 rows, day 9 gives the seventh; day 0 gives null.
    return day < 1 || all.empty() ? nullptr : all[std::min(std::size_t(day), all.size()) - 1];
}

engine::Texture* DailyLoginData::SpecificRewardIcon() const {
    for (const FestivalData* festival : FestivalData::GetCurrentFestivals())
        if (festival->Config.dailyID == ID && !festival->Config.dailyRewardIcon.empty())
            return LoadAssetsCenter::LoadImage(festival->Config.dailyRewardIcon);
    return nullptr;
}
