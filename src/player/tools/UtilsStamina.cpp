/*
 * Counts the stamina that each hero has used, under the hero's ID in the player's record, until
 * ClearStamina() empties the record.
 */
#include "player/tools/UtilsStamina.h"

#include "gamedata/GameConfigData.h"
#include "player/UserData.h"
#include "player/record/UserProperty.h"

void UtilsStamina::UsingStamina(std::string_view characterID, std::int32_t points) {
    modify();
    Service::NodeBooking(m_userProperty().GameData.Progression.Stamina).AddValue(characterID, points);
}
void UtilsStamina::ClearStamina() {
    modify();
    m_userProperty().GameData.Progression.Stamina.clear();
}
std::int32_t UtilsStamina::GetCharacterStamina(std::string_view characterID) const {
    return Service::NodeBooking(m_userProperty().GameData.Progression.Stamina).Value(characterID);
}
std::int32_t UtilsStamina::GetRemaining(std::string_view characterID) const {
    // Never below 0, as isHave() takes any other number for stamina left: with a limit of 5 and 7
    // used, this gives 0, not -2.
    return std::max(GameConfigData::player.max_stamina_perDay - GetCharacterStamina(characterID), 0);
}
