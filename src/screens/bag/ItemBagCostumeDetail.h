// The chosen costume, worn by a hero, with the ability that an iron has pressed into it.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/views/UserCostume.h"
#include "screens/shared/CharacterPreview.h"

// A panel that keeps its own copy of a costume and feeds the preview, the labels and two buttons
// from it. InitContent comes first: until it has stored a costume, OnCustom and OnEnhance return
// without doing anything.
class ItemBagCostumeDetail : public engine::Behaviour {
public:
    engine::Ref<engine::Image> ui_imgAvatar, ui_imgOptionIcon;
    engine::Ref<engine::Piece> ground, img_rarity;
    engine::Ref<engine::Label> lb_itemName, lb_usefor_header, lb_usefor_data, lb_rarity, lb_StatName, lb_StatPercent;
    engine::Ref<engine::Node> t_option, t_option_have, t_option_none, t_default, t_enhancehihtlight;  // t_default: why there is none
    engine::Ref<engine::Button> btn_custom, btn_enhance;

    void InitContent(const User::Inspector::UserCostume&);
    void OnCustom();
    void OnEnhance();
    void EnhancementHightLight();  // "press here"

    FIELDS_AFTER(engine::Behaviour, ui_imgAvatar, ui_imgOptionIcon, ground, img_rarity, lb_itemName, lb_usefor_header, lb_usefor_data,
                 lb_rarity, lb_StatName, lb_StatPercent, t_option, t_option_have, t_option_none, t_default, t_enhancehihtlight, btn_custom,
                 btn_enhance);
    CALLS(OnCustom, OnEnhance);

private:
    void ShowPreview(const Costume::CostumeData&);
    void ShowOption();

    User::Inspector::UserCostume costume;
    // The hero that the preview was last asked for, not owned here, and null before the first
    // costume. ShowPreview compares it with the new hero to choose between updating and replacing
    // the preview, so it must change together with preview.
    const Character::CharacterData* currentCharacter = nullptr;
    engine::Ref<CharacterPreview> preview;
};
