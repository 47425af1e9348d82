// The player's public profile.
#pragma once
#include "player/OwnerTools.h"

class UtilsProfile : public OwnerTools::ObjectUtility {
public:
    void LinkEmail(const std::string& email);
};
