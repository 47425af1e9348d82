/*
 * Holds the one item that the player brought into the match. Init pays for it and puts it in the
 * pocket, and Take hands it out once.
 */
#include "hud/console/PocketItem.h"

#include <utility>

#include "foundation/settings/GameSetting.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/player/PlayingData.h"
#include "player/api/BucketShop.h"

namespace {

ItemBag::ItemBagData* pocket = nullptr;

// Offline nothing is charged. Online it first tries to use one from the bag; only if that fails
// does it buy one and use that.
bool UseOne(const ItemBag::ItemBagData& item) {
    if (GameSetting::setting().IsOffline() || Bucket::UserItemBag::UseItemBag(item, 1)) return true;
    return Bucket::UserShopping::BuyItem(item, 1) && Bucket::UserItemBag::UseItemBag(item, 1);
}

}  // namespace

void PocketItem::Init() {
    // Emptied first, so that an item left from an earlier match can't survive when this player has
    // none.
    pocket = nullptr;
    const std::string id = PlayingData::player ? PlayingData::player->playingInfo().playingCompact.Stored().PocketItem : std::string();
    ItemBag::ItemBagData* item = id.empty() ? nullptr : ItemBag::ItemBagData::GetItemBagData(id);
    if (item && UseOne(*item)) pocket = item;
}

// The pocket is empty afterwards, so a second call returns null.
ItemBag::ItemBagData* PocketItem::Take() { return std::exchange(pocket, nullptr); }
