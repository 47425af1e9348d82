// The pocket item that the player brought into this match. One of his own is used up; he buys one when he has none.
#pragma once

namespace ItemBag {
struct ItemBagData;
}

namespace PocketItem {

ItemBag::ItemBagData* Take();  // once in a match; none when he brought nothing, or couldn't pay

}  // namespace PocketItem
