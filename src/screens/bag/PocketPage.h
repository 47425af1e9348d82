// Chooses what the player takes into a match, or which booster to start: everything of that kind, and what it does. What the player
// lacks can be bought here.
//
//     PocketPage::Open(PocketPage::UsingItemType::pocket, [this](auto slot, ItemBag::ItemBagData* pouch) { Show(pouch); });
//
// The callback runs when the player has chosen, with none for "nothing"; not when the player goes back.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "screens/bag/PocketObj.h"
#include "ui/Screen.h"

class PocketPage : public Screen<PocketPage> {
public:
    static constexpr std::string_view source = "pages/PocketPage";
    ENUM_IN_CLASS(UsingItemType, pocket, booster)
    using Callback = std::function<void(UsingItemType, ItemBag::ItemBagData*)>;

    engine::Ref<engine::Label> ui_textName, ui_textDescription, ui_txtEqip, ui_textPrice, ui_textTime;
    engine::Ref<engine::Image> ui_imgIcon, ui_imgPriceIcon;
    engine::Ref<engine::Node> t_dropsTable, nothing;
    std::vector<engine::Ref<engine::Image>> ui_dropsIcon;  // what a pouch may hold
    engine::Ref<engine::Button> ui_btnEqip, ui_btnSale;
    engine::Ref<engine::Grid> uiGrid;
    engine::Ref<PocketObj> pPalette;
    engine::Ref<engine::Node> empty;  // fills the last row

    static PocketPage* Open(UsingItemType, Callback);
    static void OpenBoosters();  // over the menu

    void OnInit() override;
    void OnClose() override;
    void OnSelect(PocketObj&);
    void OnEquip();
    void OnSale();
    void OnInfo(const engine::Cause&);

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ui_textName, ui_textDescription, ui_txtEqip, ui_textPrice, ui_textTime, ui_imgIcon, ui_imgPriceIcon, t_dropsTable,
                 nothing, ui_dropsIcon, ui_btnEqip, ui_btnSale, uiGrid, pPalette, empty);
    CALLS_AFTER(Page, OnEquip, OnSale, OnInfo);

private:
    std::string TextKey() const { return m_usingtype == UsingItemType::pocket ? "info_pocketmain" : "info_boostermain"; }
    void ShowContents(const ItemBag::ItemBagData&);
    void equip(ItemBag::ItemBagData*);

    UsingItemType m_usingtype{};
    Callback m_callback;
    engine::Ref<PocketObj> m_obj;
};
