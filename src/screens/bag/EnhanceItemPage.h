// An iron presses an ability into a costume. Which one is random; the chances are shown beforehand.
//
//     EnhanceItemPage::OpenPage(costume)->AfterClose.Add("refresh", true, [this] { ShowCostume(); });
//
// The record has the new ability before the iron moves: a player who leaves early keeps it.
#pragma once
#include "arena/relay/AnimLoop.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"
#include "foundation/sound/SoundPlaylist.h"
#include "player/views/UserCostume.h"
#include "screens/bag/IronRow.h"
#include "screens/bag/RateRow.h"
#include "screens/shared/HeroOnBlock.h"
#include "ui/Screen.h"

class EnhanceItemPage : public Screen<EnhanceItemPage> {
public:
    static constexpr std::string_view source = "pages/EnhanceItemPage";
    ENUM_IN_CLASS(popup, none, rate, iron)

    struct IronPopup {
        engine::Ref<engine::Node> t_popup;
        engine::Ref<engine::Arrangement> list;
        engine::Ref<IronRow> row;
        FIELDS(t_popup, list, row);
    };
    struct RatePopup {
        engine::Ref<engine::Node> t_popup, t_headExtra, t_headNormal;
        engine::Ref<engine::Image> ui_ironicon;
        engine::Ref<engine::Label> ui_ironmessage;
        engine::Ref<engine::Table> table;
        engine::Ref<engine::Arrangement> extra, normal;  // what only this costume can get; what any can
        engine::Ref<RateRow> pExtra, pBar;
        engine::Ref<engine::ScrollView> view;
        FIELDS(t_popup, t_headExtra, t_headNormal, ui_ironicon, ui_ironmessage, table, extra, normal, pExtra, pBar, view);
    };
    engine::Ref<engine::Node> t_idle, t_enhancing, t_done;
    engine::Ref<AnimLoop> animloop;
    engine::Ref<engine::ClipPlayer> anim;
    std::vector<engine::Ref<engine::Image>> ui_imgCostumeIcon, ui_imgIronIcon;
    engine::Ref<HeroOnBlock> hero;                   // wears the costume
    std::vector<engine::Ref<engine::Piece>> ground;  // behind the costume
    engine::Ref<engine::Piece> plate;
    engine::Ref<engine::Image> ui_imgPassiveIcon;
    engine::Ref<engine::Node> ironPlus;  // shown until an iron is chosen
    engine::Ref<engine::Button> ui_BtnEn;
    engine::Ref<engine::Label> ui_lbCostume, ui_lbIron, ui_lbIronCount, ui_lbnotif, ui_lbPassiveName, ui_lbPassivePercent,
        ui_lbPassiveDescription, ui_lbCoinCost;
    SoundData sfx_onEnhance, sfx_onEnhancing, sfx_onEnhanceDone;
    float TimeWaitingAfterFinish = 1.6f;  // seconds that the iron moves
    IronPopup ironPopup;
    RatePopup ratePopup;

    static EnhanceItemPage* OpenPage(const User::Inspector::UserCostume&);

    void OnInit() override;
    bool IsCanEnhance() const;
    void ChooseIron(const ItemBag::ItemBagData&);
    void OnOpenChooseIron();
    void OnOpenRate();
    void OnClosePopup() { OpenPopup(popup::none); }
    void OnEnhanceItem();
    void OnEnhanceItemFinish();  // the clip calls it

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, t_idle, t_enhancing, t_done, animloop, anim, ui_imgCostumeIcon, ui_imgIronIcon, hero, ground, plate,
                 ui_imgPassiveIcon, ironPlus, ui_BtnEn, ui_lbCostume, ui_lbIron, ui_lbIronCount, ui_lbnotif, ui_lbPassiveName,
                 ui_lbPassivePercent, ui_lbPassiveDescription, ui_lbCoinCost, sfx_onEnhance, sfx_onEnhancing, sfx_onEnhanceDone,
                 TimeWaitingAfterFinish, ironPopup, ratePopup);
    CALLS_AFTER(Page, OnOpenChooseIron, OnOpenRate, OnClosePopup, OnEnhanceItem, OnEnhanceItemFinish);

private:
    void OpenPopup(popup);
    void Show(const engine::Node&);  // one of the three
    void ShowIron();
    void ShowResult();
    engine::Routine Ironing();

    User::Inspector::UserCostume m_userCostume;
    const ItemBag::ItemBagData* uIronChoose = nullptr;
    engine::Ref<engine::SoundSource> steam;
};
