// One thing in the bag: a pile of items, or a costume.
#pragma once
#include "player/views/UserCostume.h"
#include "player/views/UserItemBag.h"

struct ItemBagPackage {
    User::Inspector::UserItemBag uesrItembag;
    User::Inspector::UserCostume userCostumeData;

    const std::string& ID() const { return userCostumeData ? userCostumeData.CostumeID() : uesrItembag.ItemID(); }
    std::int32_t Count() const { return userCostumeData ? 1 : uesrItembag.Count(); }
    bool operator==(const ItemBagPackage& other) const {  // the same pile, the same costume
        if (userCostumeData) return other.userCostumeData && userCostumeData.InstanceID() == other.userCostumeData.InstanceID();
        return uesrItembag && other.uesrItembag && uesrItembag.InstanceID() == other.uesrItembag.InstanceID();
    }
};
