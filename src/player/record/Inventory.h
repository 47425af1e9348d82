// What a player owns.
#pragma once
#include "player/record/List.h"

namespace User::Model {

struct ItemBag {  // a stack of one item; items that don't stack have one each
    std::string ItemID;
    std::string InstanceID;  // "ITM-.."
    std::int32_t Count = 0;
    std::int64_t uPurchaseDate = 0;
    FIELDS(ItemID, InstanceID, Count, uPurchaseDate);
};
struct Character {
    std::string CharacterID;
    std::string InstantID;  // "CH-.."; none for a hero who is only rented
    std::string CostumeID;  // the skin that the hero wears; empty: the default one
    std::string CostumeInstanceID;
    std::vector<std::string> AccessorieUsing, AbilityUsing;
    std::vector<std::string> Abilities;  // learned
    std::int32_t CharacterExp = 0;
    std::int32_t UseCount = 0;  // matches played with this hero
    std::string Status;
    std::int64_t uRentTimeout = 0;
    FIELDS(CharacterID, InstantID, CostumeID, CostumeInstanceID, AccessorieUsing, AbilityUsing, Abilities, CharacterExp, UseCount, Status,
           uRentTimeout);
};
struct Costume {
    std::string CostumeID;
    std::string InstanceID;  // "COS-.."
    std::string AbilityID;   // what its upgrade gives, or none
    double UpgradeValume = 0;
    FIELDS(CostumeID, InstanceID, AbilityID, UpgradeValume);
};
struct Durable {  // a finishing move, a shovel or a parachute
    std::string ID;
    std::string InstanceID;  // "DUR-.."
    std::string Type;
    std::int64_t uPurchaseDate = 0;
    FIELDS(ID, InstanceID, Type, uPurchaseDate);
};

struct Inventory {
    List<ItemBag> ItemBags;
    List<Character> Characters;
    List<Costume> Costumes;
    List<Durable> Durables;
    FIELDS(ItemBags, Characters, Costumes, Durables);
};

}  // namespace User::Model
