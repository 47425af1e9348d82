// What a costume is worth in puzzle pieces, or why it can't be given away. Not in use yet: nothing opens it, and it takes nothing.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "player/views/UserCostume.h"
#include "ui/Screen.h"

class RecycleItemBagPage : public Screen<RecycleItemBagPage> {
public:
    static constexpr std::string_view source = "pages/RecycleItemBagPage";
    ENUM_IN_CLASS(costumeState, normalCostume, inuseCostume, defaultCostume)

    engine::Ref<engine::Image> ui_imgItem, ui_imgItemType, ui_imgAbilityIcon, ui_imgCharacterIcon;
    engine::Ref<engine::Piece> ui_imgFrame;  // of the rarity
    engine::Ref<engine::Label> lb_subHeader, lb_textNoRecycle, lb_resourceAmount;
    engine::Ref<engine::Node> t_reward, t_itemOption, t_characterEquipped;
    engine::Ref<engine::Button> bt_ok;

    static RecycleItemBagPage* OpenPage(const User::Inspector::UserCostume&);
    static costumeState GetState(const User::Inspector::UserCostume&);

    void OnInit() override;
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ui_imgItem, ui_imgItemType, ui_imgAbilityIcon, ui_imgCharacterIcon, ui_imgFrame, lb_subHeader, lb_textNoRecycle,
                 lb_resourceAmount, t_reward, t_itemOption, t_characterEquipped, bt_ok);

private:
    User::Inspector::UserCostume uCostume;
};
