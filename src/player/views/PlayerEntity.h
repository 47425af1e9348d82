// The player's chosen hero and equipment, rented heroes, and running boosters.
#pragma once
#include "player/views/ParentInspector.h"
#include "player/views/UserBooster.h"
#include "player/views/UserCharacter.h"
#include "player/views/UserItemBag.h"

namespace User::Inspector {

class PlayerEntity : public ParentInspector {
public:
    using ParentInspector::ParentInspector;

    std::string CharacterDefaultID() const;   // as chosen, owned or not
    std::string PocketItemDefaultID() const;  // none if it is used up
    std::string ShovelDefaultID() const, ParachuteDefaultID() const, FinishHimDefaultID() const;  // the first of its kind by default
    UserCharacter CharacterDefault() const;
    UserItemBag PocketItemDefault() const;
    Service::UNodeBooking Rent() const;

    std::vector<UserBooster> Booster;
};

}  // namespace User::Inspector
