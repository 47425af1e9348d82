// The pocket item that the player brought into this match. Taking it uses up one that the player owns, or buys one.
#pragma once

namespace ItemBag {
struct ItemBagData;
}

namespace PocketItem {

ItemBag::ItemBagData* Take();  // once in a match; none when the player brought nothing, or can't pay

}  // namespace PocketItem
