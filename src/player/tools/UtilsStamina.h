// How many blessed matches each hero has left today. The record counts those that were played.
#pragma once
#include <cstdint>
#include <string_view>

#include "player/OwnerTools.h"

class UtilsStamina : public OwnerTools::ObjectUtility {
public:
    void UsingStamina(std::string_view characterID, std::int32_t points);
    void ClearStamina();
    std::int32_t GetCharacterStamina(std::string_view characterID) const;  // used
    std::int32_t GetRemaining(std::string_view characterID) const;
    bool isHave(std::string_view characterID) const { return GetRemaining(characterID) != 0; }
};
