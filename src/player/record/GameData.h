// The part of the record that the game server keeps.
#pragma once
#include "player/record/Inventory.h"
#include "player/record/PlayerEntity.h"
#include "player/record/Progression.h"
#include "player/record/Record.h"

namespace User::Model {

struct Currency {
    std::int32_t Coin = 0, Gem = 0, Jigsaw = 0, LeafPoint = 0;
    FIELDS(Coin, Gem, Jigsaw, LeafPoint);
};

struct GameData {
    Model::Progression Progression;
    Model::Currency Currency;
    Model::PlayerEntity PlayerEntity;
    Model::Record Record;
    Model::Inventory Inventory;
    FIELDS(Progression, Currency, PlayerEntity, Record, Inventory);

    // As the game server gives it back; letter case of the names does not count. Throws std::runtime_error.
    static GameData Deserialize(std::string_view json);
};

}  // namespace User::Model
