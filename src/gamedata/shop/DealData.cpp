/*
 * Loads the special offers and answers what the shop asks about one: its picture, how often the
 * player bought it, and whether it has expired.
 */
#include "gamedata/shop/DealData.h"

#include "foundation/time/Time.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/delivery/LoadAssetsCenter.h"

namespace Shop {

bool DealData::PushData(const GameData& row) {
    initData(row, "DealID");
    if (!isEnable) return false;
    ReadColumns(row);
    // The column holds seconds, counted from the default DateTime in UTC.
    ExpireDate = Service::DateTime{{}, Service::DateTime::Kind::utc}.AddSeconds(Service::String::Parse(row.GetValue("Expire"), 0));
    return true;
}

engine::Texture* DealData::Icon() const { return LoadAssetsCenter::LoadImage(LoadAssetsCenter::ImagePath::Deal, ID); }
std::int32_t DealData::PurchasedCountOfDay() const { return SignedInPlayer::Get().PurchaseCount(SignedInPlayer::PurchaseType::Deal, ID); }
// An expiry of 0 stands for never, so it is tested before the server's clock is asked.
bool DealData::IsOver() const { return ExpireDate.UnixTime() && Service::Time::TimeServer::master.isTimeOut(ExpireDate); }

}  // namespace Shop
