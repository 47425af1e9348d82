// How cards and lists show a reward: the texts and the picture behind RewardData::Information().
#include <algorithm>

#include "foundation/text/function_string.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/heroes/CostumeData.h"
#include "gamedata/heroes/DurableData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/reward/GameReward.h"
#include "gamedata/shop/ItemBagData.h"
#include "gamedata/store/Store.h"

namespace GameReward {

using Information = RewardData::RewardInformation;

std::string Information::ID() const {
    // A resource is identified by the key of its currency and not by a row, so code that compares
    // IDs, such as ExchangeData::isRequiredMaterial, has to be given that key.
    if (m_reward.Type == RewardType::Resource)
        return m_reward.isKnown() ? std::string(GetCurrencyKey(GameResource::GetVirtualCurrency(m_reward.ResourceType))) : "";
    if (m_reward.Type == RewardType::Expertise) return "Expertise";
    // Unlike the texts below, this tests the row itself and not isKnown(); without a row the ID is
    // empty.
    return m_reward.Row() ? m_reward.Row()->ID : "";
}

std::string Information::Name() const {
    // Unknown rewards leave here with an empty text, and resources and expertise take their name
    // from a currency, so Row() is followed without a test only for the kinds that remain.
    if (!m_reward.isKnown()) return "";
    if (m_reward.Type == RewardType::Resource) return GetDisplayNameCurrency(m_reward.ResourceType);
    if (m_reward.Type == RewardType::Expertise) return GetDisplayNameCurrency(GameResource::ResourceType::CharacterExp);
    return m_reward.Row()->Name();
}

std::string Information::Description() const {
    if (!m_reward.isKnown()) return "";
    if (m_reward.Type == RewardType::Resource) return GetDescriptionCurrency(m_reward.ResourceType);
    if (m_reward.Type == RewardType::Expertise) return LanguageTools::LoadDescription("expertise");
    return m_reward.Row()->Description();
}

std::string Information::SimpleContent() const {
    if (!m_reward.isKnown()) return "";
    if (m_reward.Type == RewardType::Resource) return 'X' + function_string::WithGroups(m_reward.Amount);
    const std::string name = m_reward.Row()->Name();
    // What can be owned only once shows no count. Otherwise an Amount of 3 of something named Key
    // gives "X3 Key".
    return m_reward.isOnce() ? name : 'X' + std::to_string(m_reward.Amount) + ' ' + name;
}

engine::Texture* Information::Icon() const {
    // Unknown rewards stop at the placeholder, because the switch follows the data pointers
    // without testing them.
    if (!m_reward.isKnown()) return Store::GUI().img.icon_Unkwon.Get();
    switch (m_reward.Type) {
        case RewardType::Resource: return GetIconCurrencyReward(m_reward.ResourceType);
        case RewardType::ItemBag: return m_reward.ItemBagData->Icon();
        case RewardType::Costume: return m_reward.CostumeData->CostumeIcon();
        case RewardType::Character: return m_reward.CharacterData->CharacterAvatar();
        case RewardType::Durable: return m_reward.DurableData->Icon();
        // Expertise ends up here and borrows the picture of CharacterExp, as Name() borrows its
        // name.
        default: return GetIconCurrencyReward(GameResource::ResourceType::CharacterExp);
    }
}

}  // namespace GameReward
