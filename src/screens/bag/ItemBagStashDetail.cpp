/*
 * Fills the detail panel for a pile of items and handles its buttons. InitContent keeps a pointer
 * to the item's data, works out which buttons apply and lets ShowNote add a booster's time or a
 * daily limit. The handlers then act on that stored item, and after a use the page reads the bag
 * again, which leads back to InitContent if a pile is selected.
 */
#include "screens/bag/ItemBagStashDetail.h"

#include <algorithm>

#include "foundation/text/function_string.h"
#include "gamedata/shop/GachaData.h"
#include "screens/bag/Boosters.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/bag/ItemBagUseAction.h"
#include "ui/widgets/TimeCountDown.h"

void ItemBagStashDetail::InitContent(const User::Inspector::UserItemBag& pile) {
    item = pile.ItemBagData();
    // A description that is still open belongs to the item shown before.
    if (fullDescription->isOpen()) fullDescription->OnHideFullDescription();
    ui_imgItem->texture = item->Icon();
    const std::int32_t size = item->ItemBagType == ItemBag::ItemBagType::Rent && item->Formula()["characterID"].isHave ? 470 : 360;
    ui_imgItem->SetSize(size, size);  // a portrait reaches down to the edge
    lb_itemName->text = item->Name();
    lb_itemDescription->text = item->Description();
    lb_itemCount->text = function_string::Times(pile.Count());
    lb_itemCount->GetNode()->GetParent()->SetActive(!lb_itemCount->text.empty());  // a single item shows no count
    // The use button needs both a style for the kind and the consent of CanUse. The search may
    // give the end iterator, so style is read only where isUsed holds.
    const auto style = std::ranges::find(ItemBagStashStyles, item->ItemBagType, &ItemBagStashStyle::Type);
    const bool isUsed = style != ItemBagStashStyles.end() && ItemBagUseAction::CanUse(*item);
    btn_use->GetNode()->SetActive(isUsed);
    btn_more->GetNode()->SetActive(isUsed && style->isMore);
    // The use button begins further to the right when btn_more is shown as well.
    btn_use->GetNode()->Get<engine::Widget>()->left.offset = isUsed && style->isMore ? 190 : 28;
    if (isUsed) lb_onButton->text = LanguageTools::LoadName(style->BtnText);
    btn_all->GetNode()->SetActive(lb_itemDescription->GetShrink() < 0.8f);
    ShowNote();
}

void ItemBagStashDetail::ShowNote() {
    const auto* booster = RunningBooster(*item);
    const Gacha::GachaData* gacha =
        item->ItemBagType == ItemBag::ItemBagType::Gacha ? Gacha::GachaData::GachaDatas.Find(item->ID) : nullptr;
    const bool isLimited = gacha && gacha->LimitPerDay > 0;
    lb_note->GetNode()->SetActive(booster || isLimited);
    // When the time is up the whole note is worked out again, and it is hidden if nothing applies
    // any more.
    if (booster)
        TimeCountDown::InitLabelTimeExpire(lb_note.Get(), booster->Timeout(), engine::Bound(this, [this] { ShowNote(); }));
    // With a limit of 5 and 2 opened today the note ends in 3/5. If more were opened than the
    // limit, the rest stays at 0 instead of turning negative.
    if (isLimited)
        lb_note->text = LanguageTools::LoadName("gachalimit_remain") + ' ' +
                        std::to_string(std::max(gacha->LimitPerDay - gacha->OpenedCountOfDay(), 0)) + '/' +
                        std::to_string(gacha->LimitPerDay);
}

void ItemBagStashDetail::OnUse() {
    ItemBagPage* page = GetNode()->GetAbove<ItemBagPage>();
    // The amount is asked for again here, as it may have changed since the panel was filled. A
    // press is ignored when the page is not active.
    if (item && page->isPageActive() && item->UserItemBag() > 0)
        ItemBagUseAction::OnUseItem(*item, engine::Bound(page, [page] { page->OpenContent(); }));
}
void ItemBagStashDetail::OnMore() {
    if (item) ItemBagUseAction::OnMore(*item, *btn_more->GetNode());
}
void ItemBagStashDetail::OnOpenFullDescription() { fullDescription->init(item->Description(), {}); }
