/*
 * Hands the engine the behaviour types of the bag's pages, cards and rows, so that one call covers
 * them together.
 */
#include "screens/bag/StartBag.h"

#include "screens/bag/EnhanceItemPage.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/bag/PocketPage.h"
#include "screens/bag/RecycleItemBagPage.h"

void StartBag() {
    engine::AddBehaviourKinds<PocketPage, PocketObj>();
    engine::AddBehaviourKinds<ItemBagPage, ItemBagObj, ItemBagStashDetail, ItemBagCostumeDetail>();
    engine::AddBehaviourKinds<EnhanceItemPage, IronRow, RateRow, RecycleItemBagPage>();
}
