// Finds what the plain values of formulas and tables name: a row by its id, a block by its number, a player by the seat. Null for
// what doesn't exist.
//
//     if (PlayingData* walker = IntService::Playing(formula["playerID"].ValueInt())) ...
#pragma once
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/board/BlockObj.h"
#include "match/player/PlayingData.h"

struct StringService {
    static ::BlockData* BlockData(std::string_view id) { return ::BlockData::GetBlockData(id); }
    static ::ActionData* ActionData(std::string_view id) { return ::ActionData::GetActionData(id); }
    static Character::CharacterData* CharacterData(std::string_view id) { return Character::CharacterData::GetCharacterData(id); }
    static ItemBag::ItemBagData* ItemBagData(std::string_view id) { return ItemBag::ItemBagData::GetItemBagData(id); }
};

struct IntService {
    static BlockObj* Block(std::int32_t id) { return BlockObj::GetBlock(id); }
    static PlayingData* Playing(std::int32_t seat) { return PlayingData::OfSeat(seat); }
};
