/*
 * Makes the shop's behaviours known to the engine and connects the ShopPages hooks to Shopping.
 */
#include "screens/shop/StartShop.h"

#include "screens/shop/DealShopObj.h"
#include "screens/shop/PurchaseChampionPopup.h"
#include "screens/shop/ShopPage.h"

void StartShop() {
    engine::AddBehaviourKinds<ShopPage, ShopPanel, ShopObj, DealShopObj, ShopCashier, ShopFilter, ShopFilterObj, PurchaseChampionPopup>();
    // The hook has no place for a discount, so purchases through it pay the usual price.
    ShopPages::ShoppingItem = [](auto& item, auto amount, auto done) { Shopping::ShoppingItem(item, amount, {}, std::move(done)); };
    ShopPages::ShoppingCostume = Shopping::ShoppingCostume;
    ShopPages::ShoppingCharacter = Shopping::ShoppingCharacter;
    ShopPages::RentCharacter = Shopping::RentCharacter;
}
