// What he has chosen to play with, what he rents, which boosters run.
#pragma once
#include "player/views/ParentInspector.h"
#include "player/views/UserBooster.h"
#include "player/views/UserCharacter.h"
#include "player/views/UserItemBag.h"

namespace User::Inspector {

class PlayerEntity : public ParentInspector {
public:
    using ParentInspector::ParentInspector;

    std::string CharacterDefaultID() const;   // as he chose, whether he has him or not
    std::string PocketItemDefaultID() const;  // none unless he still has one
    std::string ShovelDefaultID() const, ParachuteDefaultID() const, FinishHimDefaultID() const;  // the first of its kind until he chooses
    UserCharacter CharacterDefault() const;
    UserItemBag PocketItemDefault() const;
    Service::UNodeBooking Rent() const;

    std::vector<UserBooster> Booster;
};

}  // namespace User::Inspector
