// Gifts for the days on which the player comes: a row of days, over and over. The last is the big gift, and grows with every round.
//
//     DailyLoginPage::OpenPage();
//
// It opens by itself with the first menu of a day, and closes when the player has taken the gift.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "screens/progression/daily/DailyObj.h"
#include "screens/shared/HeroOnBlock.h"
#include "ui/Screen.h"
#include "ui/lists/Obj.h"

class DailyLoginPage : public Screen<DailyLoginPage> {
public:
    static constexpr std::string_view source = "pages/DailyLoginPage";

    engine::Ref<engine::Piece> panel, way, ui_imgProgress;  // the way joins the days, green up to today
    engine::Ref<engine::Label> ui_textDayLoggedin;
    engine::Ref<engine::Node> days;
    engine::Ref<DailyObj> p_dailyObj;
    engine::Ref<engine::Button> btn_claim, btn_close;
    engine::Ref<engine::Image> t_claiming;  // the gift flies up
    engine::Ref<engine::Node> t_btn_tier, t_tierInfo;
    engine::Ref<engine::Grid> grid_tier;
    engine::Ref<Obj> p_tierObj;
    engine::Ref<HeroOnBlock> own, other;  // two of the player's heroes look over the panel
    float timetoclose = 1.5f;             // seconds

    static bool AutoCheckOpenDaily();  // a gift waits today

    void OnInit() override;
    void OnClaim();
    void OnTierInfo();
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, panel, way, ui_imgProgress, ui_textDayLoggedin, days, p_dailyObj, btn_claim, btn_close, t_claiming, t_btn_tier,
                 t_tierInfo, grid_tier, p_tierObj, own, other, timetoclose);
    CALLS_AFTER(Page, OnClaim, OnTierInfo);

private:
    void ShowDays();
    void ShowHeroes();
    engine::Ref<DailyObj> today;
};
