/*
 * Shows one costume with either its worth or the reason it has to stay. OpenPage stores a copy of
 * the costume in the page, and OnInit fills the widgets from it. The state from GetState drives
 * the heading, the reason, the reward and the button together, so these can't contradict each
 * other.
 */
#include "screens/bag/RecycleItemBagPage.h"

#include "core/Letters.h"
#include "foundation/text/function_string.h"
#include "gamedata/heroes/AbilityData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "player/views/Inventory.h"

using User::Inspector::UserCostume;

RecycleItemBagPage* RecycleItemBagPage::OpenPage(const UserCostume& costume) {
    // A page that is already open is returned as it is and keeps its own costume; the one passed
    // in is ignored.
    if (Instant) return Instant.Get();
    RecycleItemBagPage* page = Screen::OpenPage();
    if (page) page->uCostume = costume;
    return page;
}

RecycleItemBagPage::costumeState RecycleItemBagPage::GetState(const UserCostume& costume) {
    // Being worn is tested first, so a worn costume worth 0 points still counts as in use and gets
    // that explanation.
    if (costume.isEquip()) return costumeState::inuseCostume;
    return costume.CostumeData()->RecyclePoint() == 0 ? costumeState::defaultCostume : costumeState::normalCostume;
}

void RecycleItemBagPage::OnInit() {
    // Leaves before CostumeData is dereferenced, as an empty costume has nothing to show.
    if (!uCostume) return onClose();
    const Costume::CostumeData& costume = *uCostume.CostumeData();
    const costumeState state = GetState(uCostume);
    const bool isNormal = state == costumeState::normalCostume, isAccessory = costume.CostumeType == Costume::CostumeType::Accessorie;
    lb_subHeader->text = LanguageTools::LoadName(isNormal ? "recycle_change" : "recycle_not");
    lb_textNoRecycle->GetNode()->SetActive(!isNormal);
    lb_textNoRecycle->text = LanguageTools::LoadDescription(state == costumeState::inuseCostume ? "recycle_worn" : "recycle_only");
    t_reward->SetActive(isNormal);
    bt_ok->isEnabled = isNormal;
    lb_resourceAmount->text = function_string::Times(costume.RecyclePoint());
    ui_imgItem->texture = costume.CostumeIcon();
    ui_imgItemType->texture = costume.SlotIcon();
    ui_imgFrame->paint = engine::Load<engine::Paint>(core::ToLower(core::NameOf(costume.Rarity)));

    // The ability stays null for an accessory, for a costume without one, or if the lookup finds
    // nothing; the option is then hidden and its icon left alone.
    const AbilityData* ability = !isAccessory && uCostume.IsHaveAbility() ? AbilityData::GetAbilityData(uCostume.AbilityID()) : nullptr;
    // Other costumes get an empty character here, so the wearer's picture appears for accessories
    // alone.
    const auto wearer = isAccessory ? uCostume.CharacterEquip() : User::Inspector::UserCharacter();
    t_itemOption->SetActive(ability);
    t_characterEquipped->SetActive(bool(wearer));
    if (ability) ui_imgAbilityIcon->texture = ability->AbilityIcon();
    if (wearer) ui_imgCharacterIcon->texture = wearer.CharacterData()->CharacterAvatar();
}

std::vector<Page::Sample> RecycleItemBagPage::GetSamples() {
    const auto first = [this](costumeState wanted) {
        return [this, wanted] {
            for (const auto& each : Owner::User->Inventory->Costumes)
                if (GetState(each) == wanted) uCostume = each;
        };
    };
    return {{"worth", first(costumeState::normalCostume)},
            {"worn", first(costumeState::inuseCostume)},
            {"only", first(costumeState::defaultCostume)}};
}
