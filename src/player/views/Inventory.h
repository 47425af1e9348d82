// What the player owns. Things that the tables no longer have stay in the record, but are hidden here.
#pragma once
#include "player/views/ParentInspector.h"
#include "player/views/UserCharacter.h"
#include "player/views/UserDurable.h"
#include "player/views/UserItemBag.h"

namespace User::Inspector {

class Inventory : public ParentInspector {
public:
    explicit Inventory(UserData&);

    std::vector<UserItemBag> ItemBags;
    std::vector<UserDurable> Durables;
    std::vector<UserCostume> Costumes;
    std::vector<UserCharacter> Characters;

    // By the ID in the tables; the first one.
    UserItemBag FindItemBag(std::string_view id) const;
    UserDurable FindDurable(std::string_view id) const;
    UserCostume FindCostume(std::string_view id) const;
    UserCharacter FindCharacter(std::string_view id) const;
    bool IsHave(GameReward::RewardType, std::string_view id) const;
};

}  // namespace User::Inspector
