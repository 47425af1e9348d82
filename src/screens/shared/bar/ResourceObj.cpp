/*
 * Shows the icon, amount and tooltip of one currency, and offers the buy button only where the
 * shop can be opened. Init can be called again on the same object, with a new value or another
 * currency.
 */
#include "screens/shared/bar/ResourceObj.h"

#include "foundation/scene/Manager.h"
#include "foundation/text/function_string.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "screens/menu/NavigationBar.h"
#include "screens/shop/ShopPage.h"

void ResourceObj::Init(GameResource::ResourceType currency, std::int32_t value) {
    type = currency;
    icon->texture = GameResource::GetIconCurrency(currency);
    amount->text = function_string::WithGroups(value);
    // The key is built from the currency's name, so each currency shown needs a text under
    // "tooltips_" plus that name.
    popupInfo->text_key = "tooltips_" + std::string(GameResource::GetResourceCurrency(currency));
    const bool isMoney = currency == GameResource::ResourceType::Coin || currency == GameResource::ResourceType::Gem;
    const bool isOpen = FeatureUnlocking::isUnlockedFeature(FeatureDefine::market);
    const bool isForSale = isMoney && isOpen && Manager::gameState != Manager::GameState::waitingroom;  // the shop would close the room
    btn->GetNode()->SetActive(isForSale);
    // With the button visible the text ends 48 further left, which keeps the amount clear of it.
    amount->right.offset = isForSale ? -76 : -28;
}

void ResourceObj::OpenShop() {
    NavigationBar::OnOpen(MenuType::shop, [] { return ShopPage::OpenPage({{ShopPage::menus::gems, ""}}); });
}
