// An opened booster. It ends by the server's clock.
#pragma once
#include "foundation/tools/NodeBooking.h"
#include "gamedata/shop/BoosterData.h"
#include "player/UserData.h"

namespace User::Inspector {

class UserBooster {
public:
    // Copies key and value out of the node, so the view does not follow later changes to it.
    UserBooster(const Service::UNode& node) : itemID(node.Key), end(node.Value) {}

    const std::string& ItemID() const { return itemID; }
    // Searched anew on each call; nothing is cached here.
    const ItemBag::ItemBagData* ItemData() const { return ItemBag::ItemBagData::ItemBagDatas.Find(itemID); }
    // An item ID without a row gives 0, which Timeout() turns into the start of 1970.
    std::int64_t Timestamp() const { return ItemData() ? end : 0; }
    Service::DateTime Timeout() const { return Service::Time::UnixTimeStampToDateTime(Timestamp()); }
    bool isTimeout() const { return Service::Time::TimeServer::master.isTimeOut(Timestamp()); }
    Booster::BoosterData BoosterData() const { return Booster::BoosterData(ItemData()); }

private:
    std::string itemID;
    std::int64_t end;
};

}  // namespace User::Inspector
