// A player's chosen hero and equipment, rented heroes, and running boosters.
#pragma once
#include "foundation/tools/NodeBooking.h"

namespace User::Model {

struct PlayerEntity {
    std::string CharacterDefaultID, PocketItemDefaultID, ShovelDefaultID, ParachuteDefaultID, FinishHimDefaultID;
    std::vector<Service::UNode> Rent;     // by hero: unix seconds when the rent ends
    std::vector<Service::UNode> Booster;  // by item: unix seconds when the booster ends
    FIELDS(CharacterDefaultID, PocketItemDefaultID, ShovelDefaultID, ParachuteDefaultID, FinishHimDefaultID, Rent, Booster);
};

}  // namespace User::Model
