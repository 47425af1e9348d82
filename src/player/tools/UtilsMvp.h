// The titles that the player has won.
#pragma once
#include <cstdint>
#include <string_view>

#include "player/OwnerTools.h"

class UtilsMvp : public OwnerTools::ObjectUtility {
public:
    void AddMvp(std::string_view id, std::int32_t n);
    std::int32_t GetMvp(std::string_view id) const;
};
