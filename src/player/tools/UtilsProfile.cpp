#include "player/tools/UtilsProfile.h"

#include "player/UserData.h"

void UtilsProfile::LinkEmail(const std::string& email) {
    modify();
    m_userProperty().Profile.Email = email;
}
