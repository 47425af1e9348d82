/*
 * Hands out the pocket item at most once between two match resets, after using one up or buying
 * one.
 */
#include "screens/hud/console/PocketItem.h"

#include <utility>

#include "foundation/settings/GameSetting.h"
#include "gamedata/shop/ItemBagData.h"
#include "match/MatchReset.h"
#include "match/player/PlayingData.h"
#include "player/api/BucketShop.h"

namespace {

bool isTaken = false;
const bool isReset = MatchReset::Add([] { isTaken = false; });

bool UseOne(const ItemBag::ItemBagData& item) {
    if (GameSetting::setting().IsOffline() || Bucket::UserItemBag::UseItemBag(item, 1)) return true;
    return Bucket::UserShopping::BuyItem(item, 1) && Bucket::UserItemBag::UseItemBag(item, 1);
}

}  // namespace

ItemBag::ItemBagData* PocketItem::Take() {
    // The flag is set before the item is looked up, so a missing item or a failed purchase also
    // spends the only try.
    if (!PlayingData::player || std::exchange(isTaken, true)) return nullptr;
    const std::string id = PlayingData::player->playingInfo().playingCompact.Stored().PocketItem;
    ItemBag::ItemBagData* item = id.empty() ? nullptr : ItemBag::ItemBagData::GetItemBagData(id);
    return item && UseOne(*item) ? item : nullptr;
}
