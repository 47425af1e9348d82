/*
 * Keeps a number for each title ID in the record's progression, which is added to and read through
 * NodeBooking.
 */
#include "player/tools/UtilsMvp.h"

#include "player/UserData.h"
#include "player/record/UserProperty.h"

void UtilsMvp::AddMvp(std::string_view id, std::int32_t n) {
    modify();
    Service::NodeBooking(m_userProperty().GameData.Progression.Mvp).AddValue(id, n);
}
std::int32_t UtilsMvp::GetMvp(std::string_view id) const {
    return Service::NodeBooking(m_userProperty().GameData.Progression.Mvp).Value(id);
}
