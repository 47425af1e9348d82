/*
 * Stores the chosen hero, pocket item and equipment as IDs in the record, all through one setter
 * that takes the field as a pointer to member. Some getters adjust the choice as they read it,
 * without writing it back: a pocket item counts only while the bag holds some of it, and equipment
 * falls back to the first of its kind.
 */
#include "player/tools/UtilsPlayerEntity.h"

#include "player/record/UserProperty.h"
#include "player/tools/UtilsItemBag.h"

using DurableType = DurableData::DurableType;

void UtilsPlayerEntity::Set(std::string Entity::* field, ID id) {
    modify();
    m_userProperty().GameData.PlayerEntity.*field = id;
}

std::string UtilsPlayerEntity::GetCharacterDefaultID() const { return m_userProperty().GameData.PlayerEntity.CharacterDefaultID; }

User::Inspector::UserItemBag UtilsPlayerEntity::GetUserPocketItemDefault() const {
    const auto item = m_tools()->ItemBag->FindItemBag(m_userProperty().GameData.PlayerEntity.PocketItemDefaultID);
    // The chosen ID stays in the record, so the choice holds again once the bag has more of the
    // item.
    return item.Count() > 0 ? item : User::Inspector::UserItemBag();
}
std::string UtilsPlayerEntity::GetUserPocketItemDefaultID() const {
    const auto item = GetUserPocketItemDefault();
    return item ? item.ItemID() : std::string();
}

std::string UtilsPlayerEntity::OrFirst(const std::string& chosen, const DurableData::List& kind) {
    // When nothing is chosen and the kind has no entries, the result is empty, as front() needs at
    // least one.
    return !chosen.empty() || kind.empty() ? chosen : kind.front()->ID;
}
std::string UtilsPlayerEntity::GetShovelDefaultID() const {
    return OrFirst(m_userProperty().GameData.PlayerEntity.ShovelDefaultID, DurableData::GetDurableDatas(DurableType::Shovel));
}
std::string UtilsPlayerEntity::GetParachuteDefaultID() const {
    return OrFirst(m_userProperty().GameData.PlayerEntity.ParachuteDefaultID, DurableData::GetDurableDatas(DurableType::Parachute));
}
std::string UtilsPlayerEntity::GetFinishHimDefaultID() const {
    // Here the fallback comes from the available ones only, unlike for shovels and parachutes.
    return OrFirst(m_userProperty().GameData.PlayerEntity.FinishHimDefaultID,
                   DurableData::GetDurableDatasAvailable(DurableType::FinishingShot));
}
