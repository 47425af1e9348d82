// What table records call when a player wants to buy them. The shop fills it in; without a shop nothing is bought, and the
// callbacks don't report a purchase.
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
    // Rents the hero with this ticket; none: with the hero's own ticket.
    static inline core::Above<void(const Character::CharacterData&, std::function<void(bool isRented)>,
                                   const ItemBag::ItemBagData* ticket)>
        RentCharacter = [](auto&, auto done, auto) {
            if (done) done(false);
        };
};
