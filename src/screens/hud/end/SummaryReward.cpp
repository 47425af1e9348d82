/*
 * Divides a reward's amount between two counters: the usual part and what goes beyond it.
 */
#include "screens/hud/end/SummaryReward.h"

#include "player/reward/EndgameReward.h"

void SummaryReward::Init(const GameReward::RewardData& reward, bool isBlessing) {
    cell->InitReward(reward);
    const bool isSplit = isBlessing && GameReward::Endgame::isLimitReward(reward);
    // If the amount is 60 and GetLimitReward gives 40, the counters run to 40 and 20.
    const std::int32_t usual = isSplit ? GameReward::Endgame::GetLimitReward(reward) : reward.Amount;
    if (!reward.isOnce()) count->Run(0, usual);  // else the cell says what it is
    bonus->SetActive(reward.Amount > usual);
    if (reward.Amount > usual) bonusCount->Run(0, reward.Amount - usual);
}
