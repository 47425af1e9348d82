/*
 * Draws one rung of the pass: a free and a paid reward tile, the level's number and the stretch of
 * road that leads to it. Both tiles share BPRewardObj::Init, and a claim from either goes up to
 * the BattlePassPage above. The state is read from the player's pass tools at each Init, so a rung
 * has to be filled again after a claim.
 */
#include "screens/progression/pass/BattlePassCheckPointObj.h"

#include "core/Letters.h"
#include "gamedata/heroes/CostumeData.h"
#include "player/tools/UtilsBattlePass.h"
#include "player/UserData.h"
#include "screens/progression/pass/BattlePassPage.h"

void BattlePassCheckPointObj::BPRewardObj::Init(const BattlePassSeasonInfo& season, const BattlePassData* level,
                                                std::function<void()> take) const {
    const GameReward::RewardData* reward = level ? level->Reward() : nullptr;
    rewardObj->GetNode()->SetActive(reward);
    if (!reward) return;
    const UtilsBattlePass& pass = *Owner::Tools()->BattlePass;
    const bool isClaimed = pass.IsClaimed(season, *level), isOpen = pass.IsCanClaim(season, *level);
    // Only a claimable reward gets the action; otherwise an empty function is passed.
    rewardObj->InitReward(*reward, isOpen ? std::move(take) : std::function<void()>());
    if (reward->Amount < 2) rewardObj->ui_textCount->text = "";
    rewardObj->ui_textCount->bottom.offset = isOpen ? 52 : 16;  // above the word
    rewardObj->ui_imgIcon->SetAlpha(isClaimed ? 0.5f : 1);
    const auto* costume = reward->Type == GameReward::RewardType::Costume ? reward->CostumeData : nullptr;
    // Being claimable wins over rarity: a costume shows the paint named after its rarity only
    // before or after that.
    ground->paint = engine::Load<engine::Paint>(isOpen ? "leaf" : costume ? core::ToLower(core::NameOf(costume->Rarity)) : "well");
    rewardObj->GetNode()->Get<engine::Piece>()->ring = isOpen ? 6 : 0;
    check->SetActive(isClaimed);
    claim->SetActive(isOpen);
    padlock->SetActive(level->BattlePassType == BPType::premium && !pass.IsPremium(season));
}

void BattlePassCheckPointObj::Init(const BattlePassSeasonInfo& season, const BattlePassData& free, const BattlePassData* premium) {
    const auto take = [this](const BattlePassData* level) {
        // The level may be null on the paid side. That is harmless until the action runs, and Init
        // hands it over only for a level that has a reward. It keeps a pointer, so the season's
        // data must outlive the rung.
        return [this, level] { GetNode()->GetAbove<BattlePassPage>()->ClaimReward(*level); };
    };
    Reward_Free.Init(season, &free, take(&free));
    Reward_Premium.Init(season, premium, take(premium));

    const auto own = Owner::Tools()->BattlePass->FindUserBattlePass(season.BattlePassMemberID());
    const std::int32_t points = own ? own.BattlePassPoint() : 0;
    const bool isReached = points >= free.BPPoint;
    ui_textLv->text = std::to_string(free.BPLevel);
    progressCircle->paint = engine::Load<engine::Paint>(isReached ? "grape" : "slate");
    ui_textLv->effectColor = progressCircle->paint->outline;

    // The way here from the level before.
    std::int32_t before = 0;
    // Searches all free levels and not just the rungs shown, as the page leaves out levels without
    // a reward.
    for (const BattlePassData* level : season.BP_FreemiumDatas())
        if (level->BPLevel < free.BPLevel) before = std::max(before, level->BPPoint);
    // With 100 points before, 200 here and 150 earned, half the way is filled. If this level needs
    // no more than the one before, the way is either full or empty.
    const float share = free.BPPoint > before ? engine::Clamp01(float(points - before) / float(free.BPPoint - before)) : float(isReached);
    wayDone->SetWidth(std::int32_t(float(way->GetWidth()) * share));
}
