#include "screens/bag/StartBag.h"

#include "screens/GamePages.h"
#include "screens/bag/EnhanceItemPage.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/bag/PocketPage.h"
#include "screens/bag/RecycleItemBagPage.h"

void StartBag() {
    engine::AddBehaviourKinds<PocketPage, PocketObj>();
    engine::AddBehaviourKinds<ItemBagPage, ItemBagObj, ItemBagStashDetail, ItemBagCostumeDetail>();
    engine::AddBehaviourKinds<EnhanceItemPage, IronRow, RateRow, RecycleItemBagPage>();
    using Slot = PocketPage::UsingItemType;
    GamePages::OpenBag = [] { return ItemBagPage::OpenPage(); };
    GamePages::OpenEnhancement = [](auto& costume) { return EnhanceItemPage::OpenPage(costume); };
    GamePages::OpenBoosters = [] { GamePages::LeaveMenu([] { return PocketPage::Open(Slot::booster, {}); }); };
    GamePages::ChoosePocket = [](auto chosen) {
        return PocketPage::Open(Slot::pocket, [chosen = std::move(chosen)](Slot, ItemBag::ItemBagData* item) {
            if (chosen) chosen(item);
        });
    };
}
