/*
 * Stores for each hero the unix time at which the rent ends, not how long it lasts. Rents that are
 * over stay in the list and are left out when it is read.
 */
#include "player/tools/UtilsRent.h"

#include "foundation/time/Time.h"
#include "player/record/UserProperty.h"
#include "player/tools/UtilsCharacter.h"
#include "player/tools/UtilsPlayerEntity.h"

std::int64_t UtilsRent::AddRent(const std::string& characterID, std::int64_t seconds) {
    modify();
    // Time left from an earlier rent is not added: 3600 seconds at time 10,000 end at 13,600,
    // whatever was stored before.
    return Service::UNodeBooking(m_userProperty().GameData.PlayerEntity.Rent)
        .Set(characterID, Service::Time::TimeServer::master.UnixTime() + seconds)
        .Value;
}
std::int64_t UtilsRent::DurationOfRent(std::string_view characterID) const {
    return Service::UNodeBooking(m_userProperty().GameData.PlayerEntity.Rent).Value(characterID);
}
bool UtilsRent::IsRent(std::string_view characterID) const {
    // A hero that was never rented has the end 0, so the same check covers it and a rent that is
    // over.
    return !characterID.empty() && !Service::Time::TimeServer::master.isTimeOut(DurationOfRent(characterID));
}

std::vector<UtilsRent::UserCharacter> UtilsRent::GetUCharactersRent() const {
    std::vector<UserCharacter> rented;
    for (const Service::UNode& rent : m_userProperty().GameData.PlayerEntity.Rent)
        if (IsRent(rent.Key)) rented.push_back(GetUCharacterRent(rent.Key));
    return rented;
}

void UtilsRent::RestoreRentHeroTimeOut() {
    // Writes only when there is no hero to play with, so a valid choice is left alone and the
    // record is not marked as modified.
    if (!m_tools()->Character->CharacterDefault()) m_tools()->PlayerEntity->SetCharacterDefaultID({});
}
