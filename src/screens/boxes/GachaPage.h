// A box or chest before it is opened: what can be in it, how likely each thing is, and what it costs.
//
//     GachaPage::OpenPage(*Gacha::GachaData::GetGachaData("box_toy"), [this](const auto& rewards) { ShowBag(); });
//
// The callback runs when the opening is over, not when the player only looks and leaves.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "screens/boxes/GachaBarObj.h"
#include "screens/shared/opening/GachaOpeningBox.h"
#include "ui/Screen.h"

class GachaPage : public Screen<GachaPage> {
public:
    static constexpr std::string_view source = "pages/GachaBoxPage";
    using Finish = GameReward::RewardData::CallbackRewards;

    engine::Ref<engine::Image> ui_imgGachaIcon, ui_imgIcon;  // the box itself; what it costs
    engine::Ref<engine::Label> lb_GachaName, lb_DescriptionName, lb_Amount, lb_limitperday, lb_amount;
    engine::Ref<engine::Grid> grid;
    engine::Ref<engine::Widget> tray;  // as high as the list in it
    engine::Ref<GachaBarObj> bar;
    engine::Ref<engine::Button> btn_Open;
    engine::Ref<engine::Node> btn_notEnough;  // over the grey button: says what is missing
    std::vector<GachaBarObj::DetailData> GachaDetailDatas;

    static GachaPage* OpenPage(const Gacha::GachaData&, Finish);

    void OnInit() override;
    void OnOpenGacha();
    void OnNotEnough();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ui_imgGachaIcon, ui_imgIcon, lb_GachaName, lb_DescriptionName, lb_Amount, lb_limitperday, lb_amount, grid, bar,
                 tray, btn_Open, btn_notEnough, GachaDetailDatas);
    CALLS_AFTER(Page, OnOpenGacha, OnNotEnough);
    void Removed() override;

private:
    void ShowRequest();

    const Gacha::GachaData* m_gachaData = nullptr;
    Finish m_onfinish;
    engine::Ref<GachaOpeningBox> box;
};
