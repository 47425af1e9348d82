/*
 * Draws one cell of the bag, which holds either a pile or a costume. The page fills the same cells
 * again with other entries, so Init first resets the parts that an earlier entry may have left
 * visible, and then the method for the kind sets pictures, count and badges. The index given to
 * Init is kept, so that a click can tell the page which entry was meant.
 */
#include "screens/bag/ItemBagObj.h"

#include "core/Letters.h"
#include "foundation/text/function_string.h"
#include "player/save/NewBadges.h"
#include "screens/bag/Boosters.h"
#include "screens/bag/ItemBagPage.h"
#include "ui/widgets/TimeCountDown.h"

using LocalUtility::UserNewestItemLocal;

void ItemBagObj::Init(const ItemBagPackage& package, std::int32_t index) {
    place = index;
    const bool isCostume = bool(package.userCostumeData);
    ui_imgIcon->GetNode()->SetActive(!isCostume);
    ui_imgWorn->GetNode()->SetActive(isCostume);
    lb_count->GetNode()->SetActive(!isCostume);
    pips->GetNode()->SetActive(isCostume);
    ui_imgSlottype->GetNode()->SetActive(false);
    ui_imgOption->SetActive(false);
    time->SetActive(false);
    isCostume ? initCostume(package.userCostumeData) : initStash(package.uesrItembag);
}

void ItemBagObj::initStash(const User::Inspector::UserItemBag& pile) {
    const ItemBag::ItemBagData& item = *pile.ItemBagData();
    // A rent item whose formula names a hero has a portrait. It uses ui_imgWorn as a costume does,
    // which overrides the visibility that Init has just set for piles.
    const bool isPortrait = item.ItemBagType == ItemBag::ItemBagType::Rent && item.Formula()["characterID"].isHave;
    ui_imgIcon->GetNode()->SetActive(!isPortrait);
    ui_imgWorn->GetNode()->SetActive(isPortrait);
    ui_imgIcon->texture = ui_imgWorn->texture = item.Icon();
    lb_count->text = function_string::WithGroups(pile.Count());
    ground->paint = engine::Load<engine::Paint>("well");
    t_redNotif->SetActive(UserNewestItemLocal::isNewest(item, item.ID));
    const auto* booster = RunningBooster(item);
    time->SetActive(booster);
    // The label hides itself when the time has run out, without waiting for the page to fill the
    // cell again.
    if (booster)
        TimeCountDown::InitLabelTimeExpire(lb_time.Get(), booster->Timeout(), engine::Bound(this, [this] { time->SetActive(false); }));
}

void ItemBagObj::initCostume(const User::Inspector::UserCostume& mine) {
    const Costume::CostumeData& costume = *mine.CostumeData();
    const bool isAccessory = costume.CostumeType == Costume::CostumeType::Accessorie;
    ui_imgWorn->texture = costume.CostumeIcon();
    ground->paint = engine::Load<engine::Paint>(core::ToLower(core::NameOf(costume.Rarity)));
    // If no paint is found for the rarity, the pips get a default colour instead of reading
    // through null.
    pips->color = ground->paint ? ground->paint->side : engine::Color();
    // A rarity of 0 still counts as one. Each step is 22 wide and the ground adds 14: a rarity of
    // 3 gives 66 for pip and 80 for pips.
    const std::int32_t count = std::max(std::int32_t(costume.Rarity), 1);
    pip->SetWidth(22 * count);
    pips->SetWidth(22 * count + 14);
    t_redNotif->SetActive(UserNewestItemLocal::isNewest(costume, costume.ID));
    ui_imgOption->SetActive(mine.IsHaveAbility());
    ui_imgSlottype->GetNode()->SetActive(isAccessory);
    if (isAccessory) ui_imgSlottype->texture = costume.SlotIcon();
}

void ItemBagObj::OnSelectItem() { GetNode()->GetAbove<ItemBagPage>()->Select(place); }
