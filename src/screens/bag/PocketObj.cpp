/*
 * Fills one card from an item and passes a tap on it to the PocketPage above. Init can run again
 * on the same card: the countdown of a running booster calls it with the stored item. A null item
 * leaves just the empty side shown.
 */
#include "screens/bag/PocketObj.h"

#include "foundation/text/function_string.h"
#include "screens/bag/Boosters.h"
#include "screens/bag/PocketPage.h"
#include "ui/widgets/TimeCountDown.h"

void PocketObj::Init(ItemBag::ItemBagData* item) {
    m_itemData = item;
    t_Have->SetActive(item);
    t_Empty->SetActive(!item);
    time->SetActive(false);
    if (!item) return;
    const auto write = [](std::int32_t number) { return function_string::WithGroups(number); };
    const bool isHave = isHaveStock();
    ui_textName->text = item->Name();
    ui_imgIcon->texture = item->Icon();
    ui_textCount->text = isHave ? write(item->UserItemBag()) : "";
    ui_textFree->GetNode()->SetActive(isHave);
    price->SetActive(!isHave);
    ui_textPrice->text = write(item->Price);
    ui_imgPriceIcon->texture = GameResource::GetIconCurrency(item->Currency);
    const auto* booster = RunningBooster(*item);
    time->SetActive(booster);
    if (booster)
        TimeCountDown::InitLabelTimeExpire(ui_textTime.Get(), booster->Timeout(), engine::Bound(this, [this] { Init(m_itemData); }));
}

void PocketObj::OnSelect() {
    PocketPage& page = *GetNode()->GetAbove<PocketPage>();
    page.OnSelect(*this);
    // The page has selected this card one line earlier, because OnEquip and OnSale act on the
    // selected card.
    doubleClick.OnEnter([&] { !m_itemData || isHaveStock() ? page.OnEquip() : page.OnSale(); });
}
