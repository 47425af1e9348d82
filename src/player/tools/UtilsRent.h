// Rented heroes.
#pragma once
#include "player/OwnerTools.h"
#include "player/views/UserCharacter.h"

class UtilsRent : public OwnerTools::ObjectUtility {
public:
    using UserCharacter = User::Inspector::UserCharacter;

    std::int64_t AddRent(const std::string& characterID, std::int64_t seconds);  // from now on; returns its end in unix seconds
    std::int64_t DurationOfRent(std::string_view characterID) const;             // its end; 0 when there never was one
    bool IsRent(std::string_view characterID) const;
    UserCharacter GetUCharacterRent(std::string_view characterID) const { return {characterID, *m_userData}; }
    std::vector<UserCharacter> GetUCharactersRent() const;  // those that still run
    void RestoreRentHeroTimeOut();  // forgets the chosen hero when none is left to play with
};
