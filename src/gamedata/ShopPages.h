// What a thing of the tables asks of the shop when a player wants to have it. The shop fills it in; while there is no
// shop nothing is bought, and nobody is told that it was.
#pragma once
#include <cstdint>
#include <functional>

#include "core/Above.h"

namespace Character {
struct CharacterData;
}
namespace Costume {
struct CostumeData;
}
namespace ItemBag {
struct ItemBagData;
}

struct ShopPages {
    using Done = std::function<void()>;  // only after a purchase

    static inline core::Above<void(const ItemBag::ItemBagData&, std::int32_t amount, Done)> ShoppingItem;
    static inline core::Above<void(const Costume::CostumeData&, Done)> ShoppingCostume;
    static inline core::Above<void(const Character::CharacterData&, Done)> ShoppingCharacter;
    // With this ticket, or with the hero's own.
    static inline core::Above<void(const Character::CharacterData&, std::function<void(bool isRented)>,
                                   const ItemBag::ItemBagData* ticket)>
        RentCharacter = [](auto&, auto done, auto) {
            if (done) done(false);
        };
};
