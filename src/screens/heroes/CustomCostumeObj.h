// A costume or accessory in the panel of the hero's page: whose it is, who wears it, and what it costs.
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/views/UserCharacter.h"

class CustomCostume;

class CustomCostumeObj : public engine::Behaviour {
public:
    struct CostumePreview {
        const Costume::CostumeData* costumeData = nullptr;
        User::Inspector::UserCostume uCostume;      // none: the player lacks it
        User::Inspector::UserCharacter uCharacter;  // the shown hero, if the player owns it

        bool isHave() const { return bool(uCostume); }
        bool isHaveCharacterEquip() const { return uCostume && uCostume.isEquip(); }  // some hero wears it
        bool isInuse() const;                                                         // this hero does
    };
    engine::Ref<engine::Image> icon, img_character;
    engine::Ref<engine::Node> t_inuse, t_equip, img_new;
    // Only of whole costumes.
    engine::OptionalRef<engine::Piece> img_rare, pips;
    engine::OptionalRef<engine::Image> pip, currency;
    engine::OptionalRef<engine::Node> price;
    engine::OptionalRef<engine::Label> amount;
    CostumePreview costumePreview;

    void Init(const CostumePreview&, CustomCostume&);
    void Init();  // once more, after something has changed
    void SetSelected(bool isSelected) { img_frame().ring = isSelected ? 8 : 0; }
    engine::Piece& img_frame() const { return *GetNode()->Get<engine::Piece>(); }
    void OnSelect();

    FIELDS_AFTER(engine::Behaviour, icon, img_character, t_inuse, t_equip, img_new, img_rare, pips, pip, currency, price, amount);
    CALLS(OnSelect);

private:
    void ShowRarity();
    engine::Ref<CustomCostume> main;
    double lastTap = -1;
};
