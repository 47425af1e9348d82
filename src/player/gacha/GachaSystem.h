// What comes out of boxes, sachets and tickets. Nothing is paid or given here: Bucket::UserItemBag::OpenGacha does both.
#pragma once
#include "gamedata/reward/GameReward.h"
#include "gamedata/shop/GachaData.h"

namespace GachaSystem {

using List = GameReward::RewardData::List;

List Open(const Gacha::GachaData&);  // by its type

struct GachaBox {
    static List Open(const Gacha::GachaData&);  // several draws
    // Draws a grade of material from start to end, counted from 1: the higher, the rarer. Returns an index from 0.
    static std::size_t raterRandom(std::int32_t start, std::int32_t end);
};

struct Sachet {
    static List Open(const Gacha::GachaData&);  // one costume, or its price if the player has it already
};

struct CharacterTicket {
    ENUM_IN_CLASS(randomStyle, none, guarantee, instock)  // any, one not owned, one already owned
    // None: a random hero. One that is already owned also brings experience or puzzle pieces.
    static List Open(const Character::CharacterData* = nullptr);
    static const Character::CharacterData* RandomCharacter(randomStyle, bool ignorefullprogress);
};

}  // namespace GachaSystem
