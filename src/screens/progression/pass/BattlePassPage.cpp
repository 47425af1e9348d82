/*
 * Shows the running season of the pass, lets the player claim its rewards and sells the paid side.
 * OnInit picks the season and stores it in bpinfo, which the other methods use without checking. A
 * claim refreshes only the price button and the ladder, while a purchase or the end of the season
 * runs OnInit again. The ladder's rungs call back into ClaimReward.
 */
#include "screens/progression/pass/BattlePassPage.h"

#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/language/LanguageTools.h"
#include "player/api/BucketProgression.h"
#include "player/api/BucketShop.h"
#include "player/tools/AllTools.h"
#include "screens/shared/Claims.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/popups/PopupPage.h"
#include "ui/widgets/TimeCountDown.h"

using GameReward::RewardData;

void BattlePassPage::OnInit() {
    PlaySfx(Sound::Playlist().sfx_movepage, true);
    bpinfo = Owner::User ? BattlePassSeasonInfo::GetAvalibleBattlePassInfo() : nullptr;
    // Everything below relies on a season with at least one free level, so the page closes here
    // before any of it runs.
    if (!bpinfo || bpinfo->BP_FreemiumDatas().empty()) return ClosePage();
    // Has to come before the Init methods: InitBattlePassInfo reads the points from the player's
    // record of this season without asking whether there is one.
    Owner::Tools()->BattlePass->CreatedBook(*bpinfo);
    ResourcePage::OpenPage(
        *this, LanguageTools::LoadName("menu_battlepass"), engine::Bound(this, [this] { ClosePage(); }), layer::Popup,
        ResourcePage::Style::OnlyResourse, {GameResource::ResourceType::Coin, GameResource::ResourceType::Gem});
    InitBattlePassInfo();
    InitActivePremium();
    InitBest();
    InitProgressRewards();
}

void BattlePassPage::InitBattlePassInfo() {
    const UtilsBattlePass& pass = *Owner::Tools()->BattlePass;
    ui_textBPName->text = LanguageTools::LoadName(bpinfo->BattlePassMemberID());
    // When the time is over, OnInit looks for a season again and closes the page if none is
    // available.
    TimeCountDown::InitLabelTimeExpire(ui_textTimeExpire.Get(), bpinfo->DatetimeEnd, engine::Bound(this, [this] { OnInit(); }),
                                       [this] { ui_textTimeExpire->text = LanguageTools::LoadName("expired"); });

    const std::int32_t points = pass.FindUserBattlePass(bpinfo->BattlePassMemberID()).BattlePassPoint();
    // Dereferenced before isMax is known, so GetNextBPData must return a level at the top of the
    // pass too. Its number is then hidden and the bar set to full.
    const BattlePassData& next = *pass.GetNextBPData(*bpinfo);
    const bool isMax = pass.IsMaxBPLevel(*bpinfo);
    ui_textBPLevel->text = std::to_string(pass.GetCurrentBPData(*bpinfo)->BPLevel);
    ui_textNextLevel->text = std::to_string(next.BPLevel);
    ui_textNextLevel->GetNode()->GetParent()->SetActive(!isMax);
    ui_textProgress->text =
        isMax ? LanguageTools::LoadName("max") : function_string::WithGroups(points) + " / " + function_string::WithGroups(next.BPPoint);
    ui_imgProgress->SetValue(isMax ? 1 : pass.GetPercentBPLevelUp(*bpinfo, points));
}

void BattlePassPage::InitActivePremium() {
    const bool isPremium = Owner::Tools()->BattlePass->IsPremium(*bpinfo);
    const RewardData price = bpinfo->Request_unlockPremium();
    t_activePremium->SetActive(!isPremium);
    t_havePremium->SetActive(isPremium);
    ui_imgResource_activePremium->texture = price.Information().Icon();
    ui_textAmount_activePremium->text = function_string::WithGroups(price.Amount);
    // Depends on what the player owns at this moment, so it must be worked out again whenever that
    // changes.
    ui_bt_activePremium->isEnabled = RewardData::IsEnough(price);
}

void BattlePassPage::InitBest() {
    const BattlePassData* shown = nullptr;
    // There is no break, so the last costume in the paid list wins. Levels without a reward or
    // with another type are passed over.
    for (const BattlePassData* level : bpinfo->BP_PremiumDatas())
        if (level->Reward() && level->Reward()->Type == GameReward::RewardType::Costume && level->Reward()->CostumeData) shown = level;
    best->GetNode()->SetActive(shown);
    bestName->GetNode()->GetParent()->SetActive(shown);
    if (!shown) return;
    // OnInit can run several times on one page; a hero that already stands there is kept, and only
    // the labels are written again.
    if (!best->preview()) best->Show(*shown->Reward()->CostumeData);
    bestName->text = shown->Reward()->Information().Name();
    bestLevel->text = std::to_string(shown->BPLevel);
}

void BattlePassPage::InitProgressRewards() {
    auto rows = bpinfo->BP_FreemiumDatas();
    // The free side decides which rungs exist. Level 0 and levels without a free reward get none.
    std::erase_if(rows, [](const BattlePassData* level) { return level->BPLevel < 1 || !level->Reward(); });
    // Must be built after the erasing: position n in levels and in rows has to mean the same
    // level, because the callback gets only the row number.
    std::vector<std::int32_t> levels;
    for (const BattlePassData* level : rows) levels.push_back(level->BPLevel);
    // rows and premium are captured by value, as the ladder calls this after the method has
    // returned.
    const auto fill = [this, rows, premium = bpinfo->BP_PremiumDatas()](engine::Node& cell, std::int32_t row) {
        const BattlePassData& free = *rows[std::size_t(row)];
        // The two sides are matched by level number and not by position, so the paid list may have
        // gaps.
        const auto paid = std::ranges::find(premium, free.BPLevel, &BattlePassData::BPLevel);
        cell.Get<BattlePassCheckPointObj>()->Init(*bpinfo, free, paid == premium.end() ? nullptr : *paid);
    };
    ladder->Init(std::move(levels), Owner::Tools()->BattlePass->GetCurrentBPData(*bpinfo)->BPLevel, fill);
}

void BattlePassPage::ClaimReward(const BattlePassData& level) {
    Claims::Take(*this, Bucket::UserProgression::ClaimBattlePass(*bpinfo, level), [this](const Claims::Given&) {
        InitActivePremium();  // the reward may be enough to pay for it
        ladder->Refresh();
    });
}

void BattlePassPage::OnActivePremium() {
    const RewardData price = bpinfo->Request_unlockPremium();
    const auto buy = [this] {
        // A purchase that fails leaves the page as it was.
        if (!Bucket::UserShopping::BuyBattlePassPremium(*bpinfo)) return;
        ResourcePage::UpdateResourcePage();
        PlaySfx(Sound::Playlist().sfx_buy);
        // Builds everything again, because paying changes more than the button: padlocks go, and
        // paid rewards of levels already reached may be claimed.
        OnInit();
    };
    PopupPage::Open(PopupType::Confirm, {.Header = LanguageTools::LoadName("bp_premium_confirm"),
                                         .Message = LanguageTools::LoadDescription("bp_premium_confirm"),
                                         .Icon = BattlePassSeasonInfo::GetBattlePassIcon(BPType::premium),
                                         .ButtonText = function_string::WithGroups(price.Amount),
                                         .ButtonIcon = price.Information().Icon(),
                                         .Confirm = engine::Bound(this, buy)});
}

// Each sample sets the points outright, so 222 replaces what was there and isn't added to it. Only
// the last one, with 500 points, also activates the paid side; the others leave that as it is.
std::vector<Page::Sample> BattlePassPage::GetSamples() {
    const auto at = [](std::int32_t points, bool isPremium) {
        const BattlePassSeasonInfo* pass = BattlePassSeasonInfo::GetAvalibleBattlePassInfo();
        if (!pass) return;
        Owner::Tools()->BattlePass->SetBattlePassPoint(*pass, points);
        if (isPremium) Owner::Tools()->BattlePass->ActivePremium(*pass);
    };
    return {{"", [=] { at(222, false); }}, {"first", [=] { at(0, false); }}, {"last", [=] { at(500, true); }}};
}
