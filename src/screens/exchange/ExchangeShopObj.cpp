/*
 * Draws one offer as a cell. Init sets what depends on the offer alone, and Refresh what changes
 * with the player's belongings, so the page can repeat Refresh after an exchange. Init must come
 * first, because Refresh follows the pointer it stores.
 */
#include "screens/exchange/ExchangeShopObj.h"

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/shop/Shopping.h"

void ExchangeShopObj::Init(const Shop::ExchangeData& offer) {
    m_data = &offer;
    rewardIcon->texture = offer.Reward()->Information().Icon();
    const bool isPortrait = offer.Reward()->CharacterData;
    if (isPortrait) rewardIcon->SetSize(128, 128);  // it reaches down to the edge
    // A reward given once counts as 1, whatever its Amount says.
    const std::int32_t count = offer.Reward()->isOnce() ? 1 : offer.Reward()->Amount;
    amount->text = function_string::Times(count);
    isEvent->SetActive(offer.IsEvent);
    const auto* costume = offer.Reward()->CostumeData;
    const bool isAccessory = costume && costume->CostumeType == Costume::CostumeType::Accessorie;
    if (isAccessory) wearer->texture = costume->CharacterData()->CharacterAvatar();
    // An event offer hides the wearer, even for an accessory.
    wearer->GetNode()->SetActive(isAccessory && !offer.IsEvent);
    Refresh();
}

void ExchangeShopObj::Refresh() {
    const bool isOwned = ExchangePage::IsHave(*m_data);
    isHave->SetActive(isOwned);
    isReady->SetActive(Shopping::WhyNot(*m_data).empty());
    rewardIcon->color.a = isOwned ? 0.5f : 1;
}

void ExchangeShopObj::Exchange() { GetNode()->GetAbove<ExchangePage>()->Selector(*this); }
