/*
 * Shows one item with the amount the player has against the amount needed, and passes that item to
 * the page above when the row is chosen.
 */
#include "screens/bag/IronRow.h"

#include "engine/widgets/Paint.h"
#include "screens/bag/EnhanceItemPage.h"

void IronRow::Init(const ItemBag::ItemBagData& item, std::int32_t needed) {
    // Only the address is kept, so the item must outlive the row.
    iron = &item;
    const bool isEnough = item.UserItemBag() >= needed;
    icon->texture = item.Icon();
    header->text = item.Name();
    content->text = item.Description();
    count->text = std::to_string(item.UserItemBag()) + '/' + std::to_string(needed);
    count->color = engine::Load<engine::Paint>(isEnough ? "good" : "bad")->face;
    all->SetAlpha(isEnough ? 1 : 0.5f);
    GetNode()->Get<engine::Button>()->isEnabled = isEnough;
}

void IronRow::Choose() { GetNode()->GetAbove<EnhanceItemPage>()->ChooseIron(*iron); }
