// What comes out of boxes, sachets and tickets. Nothing is paid or given here: Bucket::UserItemBag::OpenGacha does both.
#pragma once
#include "gamedata/reward/GameReward.h"
#include "gamedata/shop/GachaData.h"

namespace GachaSystem {

using List = GameReward::RewardData::List;

List Open(const Gacha::GachaData&);  // by its type

struct GachaBox {
    static List Open(const Gacha::GachaData&);  // several draws
    // Grades of materials from start to end, the first one being 1: the higher, the rarer. Gives an index from 0 on.
    static std::size_t raterRandom(std::int32_t start, std::int32_t end);
};

struct Sachet {
    static List Open(const Gacha::GachaData&);  // one costume; what it costs, when the player has it
};

struct CharacterTicket {
    ENUM_IN_CLASS(randomStyle, none, guarantee, instock)  // any, one that he has not, one of his own
    // None: one by chance. Who is there already brings experience or puzzle pieces too.
    static List Open(const Character::CharacterData* = nullptr);
    static const Character::CharacterData* RandomCharacter(randomStyle, bool ignorefullprogress);
};

}  // namespace GachaSystem
