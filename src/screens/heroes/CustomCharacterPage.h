// One hero: its description, level, costumes and abilities. Here it can be bought, rented, tried, dressed, taught, raised to the next
// level, and picked.
//
//     CustomCharacterPage::OpenPage({.diractType = DiractType::costume, .characterData = hero, .uCostume = hat});
//
// Whether the hero is owned, rented or neither is looked up whenever it matters: a rental may end at any moment. The hooks of
// AfterClose learn how the page closed from closeevent: "close", "select" or "try".
#pragma once
#include "engine/motion/Tweens.h"
#include "player/views/UserCharacter.h"
#include "screens/heroes/CharacterUpgradePage.h"
#include "screens/heroes/CustomAbility.h"
#include "screens/heroes/CustomCostume.h"
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/details/HeroPassiveDisplay.h"
#include "screens/shared/details/Rent.h"
#include "ui/Screen.h"

class CustomCharacterPage : public Screen<CustomCharacterPage> {
public:
    static constexpr std::string_view source = "pages/CustomCharacterPage";
    using Hero = Character::CharacterData;
    using UserCharacter = User::Inspector::UserCharacter;
    using UserCostume = User::Inspector::UserCostume;

    struct Diract {
        // characterfrompalette: the arrows lead to the heroes before and after. costume: the page opens the panel with this costume.
        ENUM_IN_CLASS(DiractType, characterinfo, characterfrompalette, costume)
        DiractType diractType{};
        const Hero* characterData = nullptr;
        UserCostume uCostume;
    };
    using DiractType = Diract::DiractType;

    struct Info {
        engine::Ref<engine::Image> ui_heroBody;
        engine::Ref<engine::TweenAlpha> fadeIn;
        engine::Ref<engine::Node> ground;  // below the hero's feet
        engine::Ref<engine::Node> btnSelect, btn_left, btn_rifht, t_effectLevelUpgrade;
        engine::Ref<engine::Node> t_wishes, btnAbility, btnCostume;  // open the panels: both, or from one the other
        engine::Ref<engine::Label> ui_textSelect;
        FIELDS(ui_heroBody, fadeIn, ground, btnSelect, btn_left, btn_rifht, t_effectLevelUpgrade, t_wishes, btnAbility, btnCostume,
               ui_textSelect);
    };
    struct Level {
        engine::Ref<engine::Node> t_level, t_levelMax, t_canUpgrade;
        engine::Ref<engine::Button> btnUpgrade;
        engine::Ref<engine::Label> ui_Lv, ui_textLv, ui_textExp;
        engine::Ref<engine::Slider> fill_ExpProgress, ui_Stamina;
        engine::Ref<HeroPassiveDisplay> heroPassiveDisplay;
        FIELDS(t_level, t_levelMax, t_canUpgrade, btnUpgrade, ui_Lv, ui_textLv, ui_textExp, fill_ExpProgress, ui_Stamina,
               heroPassiveDisplay);
    };
    struct NotHave {
        engine::Ref<engine::Node> t_nothave;
        engine::Ref<engine::Label> ui_price_gem, ui_price_coin, ui_rent, ui_textRole;
        engine::Ref<ShopGUIService::Rent> rent;
        FIELDS(t_nothave, ui_price_gem, ui_price_coin, ui_rent, ui_textRole, rent);
    };
    struct MiniProfile {
        engine::Ref<engine::Label> ui_textName, ui_textProfession, ui_textRole;
        engine::Ref<engine::Table> words;
        FIELDS(ui_textName, ui_textProfession, ui_textRole, words);
    };
    struct ChampionAttibute {  // what the hero wears and the chosen ability; the player may fold it away
        engine::Ref<engine::Node> t_equipmentDetail, t_display, btn_arrowUp, btn_arrowDown;
        engine::Ref<engine::Label> lb_energy;
        engine::Ref<Obj> obj_ability;
        std::vector<engine::Ref<Obj>> obj_costumes;
        engine::Ref<engine::Grid> grid;
        FIELDS(t_equipmentDetail, t_display, btn_arrowUp, btn_arrowDown, lb_energy, obj_ability, obj_costumes, grid);
    };
    struct Description {
        engine::Ref<engine::Node> t_description;
        engine::Ref<engine::Label> ui_textName, ui_textDecription, ui_textRole, ui_textProfession;
        engine::Ref<engine::Image> ui_imgBanner;
        FIELDS(t_description, ui_textName, ui_textDecription, ui_textRole, ui_textProfession, ui_imgBanner);
    };

    engine::Ref<engine::TweenPosition> toSide, fromSide;  // the hero and the panels, when one opens
    Info info;
    Level level;
    NotHave notHave;
    MiniProfile miniprofile;
    ChampionAttibute attibute;
    Description description;
    engine::Ref<CustomAbility> customAbility;
    engine::Ref<CustomCostume> customCostume;
    engine::Ref<CharacterUpgradePage> upgradePage;
    Diract diract;

    static CustomCharacterPage* OpenPage(Diract);

    const Hero* characterData() const { return m_characterData; }
    UserCharacter ucharacter() const;  // as the player has the hero now, owned or rented; or none
    bool isHaveCharacter() const;      // owned
    void PreviewCostume(const Costume::CostumeData&);
    void SeleteCharacter(const Hero&);
    void RefreshCharacter();   // the same hero, after something has changed
    void ReinitCharacter();    // another hero, or one that is newly owned or rented, or no longer
    void OnExpandAbility();
    void OnExpandCostume(Costume::CostumeType, const Costume::CostumeData* selected);
    void CloseExpandCustom();
    bool isExpand() const { return customAbility->GetNode()->IsActiveSelf() || customCostume->GetNode()->IsActiveSelf(); }
    void UpdateResorce();

    // Buttons
    void OnOpenDescription() { description.t_description->SetActive(true); }
    void OnCloseDescription() { description.t_description->SetActive(false); }
    void OnOpenEquipmentDetail() { FoldEquipmentDetail(false); }
    void OnCloseEquipmentDetail() { FoldEquipmentDetail(true); }
    void OnSummon(), OnRent(), OnAbility(), OmCostume(), OnUpgrade(), OnFavorite(), OnTry();
    void OnLeft() { Turn(-1); }
    void OnRight() { Turn(1); }
    void OnDes() { CloseWith("close"); }

    void OnInit() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, toSide, fromSide, info, level, notHave, miniprofile, attibute, description, customAbility, customCostume,
                 upgradePage);
    CALLS_AFTER(Page, OnOpenDescription, OnCloseDescription, OnOpenEquipmentDetail, OnCloseEquipmentDetail, OnSummon, OnRent, OnAbility,
                OmCostume, OnUpgrade, OnFavorite, OnTry, OnLeft, OnRight, OnDes);

private:
    void ShowFacts();
    void ShowProfile();
    void ShowLevel(const UserCharacter&);
    void ShowEquipment(const UserCharacter&);
    void ShowPreview();
    engine::Routine ChangePreview();
    void ShowButtons();
    void ShowLevelUp();
    void Expand(engine::Node* panel);  // none: both close
    void FoldEquipmentDetail(bool isFolded);
    engine::Routine FillStamina(float share);
    void Turn(std::int32_t way);
    const Hero* Neighbour(std::int32_t way) const;
    void OnBack();
    void CloseWith(const std::string& closeevent);

    const Hero* m_characterData = nullptr;  // a row of the catalogue
    engine::Ref<CharacterPreview> characterPreview;
    engine::Running fillingStamina, changing;
};
