// The pass of this season: a ladder of levels with a reward for everybody and one for those who have paid. Points come from
// matches.
//
//     MainMenuPage::LeaveMenu([] { return BattlePassPage::OpenPage(); });
//
// It closes when no season runs.
#pragma once
#include "screens/progression/LevelLadder.h"
#include "screens/progression/pass/BattlePassCheckPointObj.h"
#include "screens/shared/HeroOnBlock.h"
#include "ui/Screen.h"

class BattlePassPage : public Screen<BattlePassPage> {
public:
    static constexpr std::string_view source = "pages/BattlePassPage";

    engine::Ref<LevelLadder> ladder;
    engine::Ref<engine::Label> ui_textBPName, ui_textTimeExpire, ui_textProgress, ui_textBPLevel, ui_textNextLevel;
    engine::Ref<engine::Slider> ui_imgProgress;
    engine::Ref<engine::Node> t_activePremium, t_havePremium;  // to buy, and bought
    engine::Ref<engine::Image> ui_imgResource_activePremium;
    engine::Ref<engine::Label> ui_textAmount_activePremium;
    engine::Ref<engine::Button> ui_bt_activePremium;
    engine::Ref<HeroOnBlock> best;  // wears the last thing of the ladder that can be worn
    engine::Ref<engine::Label> bestName, bestLevel;

    void OnInit() override;
    void ClaimReward(const BattlePassData&);
    void OnActivePremium();
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ladder, ui_textBPName, ui_textTimeExpire, ui_textProgress, ui_textBPLevel, ui_textNextLevel, ui_imgProgress,
                 t_activePremium, t_havePremium, ui_imgResource_activePremium, ui_textAmount_activePremium, ui_bt_activePremium, best,
                 bestName, bestLevel);
    CALLS_AFTER(Page, OnActivePremium);

private:
    void InitBattlePassInfo();
    void InitActivePremium();
    void InitBest();
    void InitProgressRewards();
    const BattlePassSeasonInfo* bpinfo = nullptr;
};
