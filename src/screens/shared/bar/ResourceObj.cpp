#include "screens/shared/bar/ResourceObj.h"

#include "foundation/text/function_string.h"
#include "screens/GamePages.h"

void ResourceObj::Init(GameResource::ResourceType currency, std::int32_t value) {
    type = currency;
    icon->texture = GameResource::GetIconCurrency(currency);
    amount->text = function_string::WithGroups(value);
    popupInfo->text_key = "tooltips_" + std::string(GameResource::GetResourceCurrency(currency));
    const bool isForSale = currency == GameResource::ResourceType::Coin || currency == GameResource::ResourceType::Gem;
    const bool hasMore = isForSale && GamePages::OpenGemShop;
    btn->GetNode()->SetActive(hasMore);
    amount->right.offset = hasMore ? -76 : -28;
}

void ResourceObj::OpenShop() { GamePages::OpenGemShop(); }
