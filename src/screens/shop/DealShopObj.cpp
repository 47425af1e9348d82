/*
 * Fills the tags a product's card can carry: the percent off, how many are left and the time until
 * the deal ends. Init sets the first two and hands over to ShowExpiry, which starts a countdown on
 * the card. The references are optional, so each is checked before use and a card built without a
 * part goes without it.
 */
#include "screens/shop/DealShopObj.h"

#include "foundation/time/Time.h"
#include "screens/shop/ShopPanel.h"
#include "ui/widgets/TimeCountDown.h"

namespace {

void Show(const engine::OptionalRef<engine::Node>& part, bool isShown) {
    if (part) part->SetActive(isShown);
}

}  // namespace

void DealShopObj::Init(const ShopProduct& product, bool isOver) {
    // A PriceTag of 30 reads "-30%". At 0 or less, and at 100 or more, the tag is hidden, though
    // its text is still written.
    Show(deal, !isOver && product.PriceTag() > 0 && product.PriceTag() < 100);
    if (discount) discount->text = '-' + std::to_string(product.PriceTag()) + '%';
    Show(limitPanel, !isOver && product.Limit() > 0);
    if (limitCount) limitCount->text = std::to_string(product.Left()) + '/' + std::to_string(product.Limit());
    ShowExpiry(product, isOver);
}

// Days are rounded down. In the last five minutes it is red; then the deal disappears.
void DealShopObj::ShowExpiry(const ShopProduct& product, bool isOver) {
    if (!expire || !expireTime) return;
    const Service::DateTime end = product.deal ? product.deal->ExpireDate : Service::DateTime();
    // Unix time 0 is read as no end, and then no countdown starts.
    expire->SetActive(!isOver && end.UnixTime() != 0);
    if (!expire->IsActiveSelf()) return;
    const auto show = [label = expireTime, end](const std::string& left) {
        if (!label) return;
        label->text = left;
        const bool isSoon = end.UnixTime() - Service::Time::TimeServer::master.UnixTime() <= 301;
        label->color = isSoon ? engine::Load<engine::Paint>("coral")->face : engine::Color{};
    };
    constexpr std::int64_t day = 24 * 60 * 60;
    const std::int64_t left = end.UnixTime() - Service::Time::TimeServer::master.UnixTime();
    auto* panel = GetNode()->GetAbove<ShopPanel>();
    // With 216000 seconds left, two and a half days, the part day is 43200, so the countdown aims
    // 21600 seconds before the end. With less than a day left it aims at the end itself.
    TimeCountDown::InitOnUpdateTimeExpire(expire.Get(), left < day ? end : end.AddSeconds(-(left % day) / 2), show,
                                          engine::Bound(panel, [panel] { panel->Refresh(); }));
}
