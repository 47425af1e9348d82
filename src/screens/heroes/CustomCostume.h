// What the shown hero can wear: its costumes, and all accessories. The hero tries on whatever is selected. A hero wears one costume
// and up to two accessories, and an accessory is worn by one hero: before it is taken from another, the player is asked.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "screens/heroes/CustomCostumeObj.h"
#include "ui/lists/Choice.h"

class CustomCharacterPage;

class CustomCostume : public engine::Behaviour {
public:
    // What the button does. It changes at the end of the frame, so one press does one thing.
    ENUM_IN_CLASS(state, disable, equip, unequip, purchase)
    struct List {
        engine::Ref<engine::ScrollView> scrollView;
        engine::Ref<engine::Grid> grid;
        engine::Ref<CustomCostumeObj> p_CustomObj;
        engine::Ref<Choice> tab;
        FIELDS(scrollView, grid, p_CustomObj, tab);
    };
    List skins, accessories;
    engine::Ref<engine::Node> t_empty, t_rarity;
    engine::Ref<engine::Label> lb_name, lb_kind, lb_textOnDescription, lb_textOnbtn, lb_price;
    engine::Ref<engine::Piece> img_kind;
    engine::Ref<engine::Button> btn_equip, btn_purchase, btn_enhance;
    engine::Ref<engine::Image> img_price;

    void Init(Costume::CostumeType, const Costume::CostumeData* selected);
    void ReInit() { Init(type, nullptr); }
    void SelectCostume(CustomCostumeObj*);
    CustomCostumeObj* SelectCostumeByCostumeData(const Costume::CostumeData&);
    void SelectFirst() { SelectCostume(customObjs.empty() ? nullptr : customObjs.front().Get()); }
    void Equip();
    const std::vector<engine::Ref<CustomCostumeObj>>& CustomObjs() {  // all of them
        MakeCells(waiting.size());
        return customObjs;
    }

    // Buttons
    void TabSkin() { Init(Costume::CostumeType::Skin, nullptr); }
    void TabAccessies() { Init(Costume::CostumeType::Accessorie, nullptr); }
    void OnClick();
    void OnEnhance();

    FIELDS_AFTER(engine::Behaviour, skins, accessories, t_empty, t_rarity, lb_name, lb_kind, lb_textOnDescription, lb_textOnbtn, lb_price,
                 img_kind, btn_equip, btn_purchase, btn_enhance, img_price);
    CALLS(TabSkin, TabAccessies, OnClick, OnEnhance);

private:
    using Entries = std::vector<CustomCostumeObj::CostumePreview>;
    CustomCharacterPage& master() const;
    Entries FindEntries() const;
    state GetState(const CustomCostumeObj&) const;
    void MakeCells(std::size_t count);
    engine::Routine MakeRest();
    void ShowSelected();
    void ShowButtons();
    void PutOn(const User::Inspector::UserCharacter&, const User::Inspector::UserCostume&);
    void UnEquip();
    void Purchase();
    void RefreshLater();

    Costume::CostumeType type = Costume::CostumeType::Skin;
    Entries waiting;  // entries without cells yet: those visible first get theirs at once, the rest frame by frame
    engine::Running making;
    std::vector<engine::Ref<CustomCostumeObj>> customObjs;
    engine::Ref<CustomCostumeObj> costume_selected;
    state currentState{};
};
