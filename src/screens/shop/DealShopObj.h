// What a deal says on its card in the shop: how much is off, how often it can still be bought, until when.
#pragma once
#include "engine/widgets/Label.h"
#include "screens/shop/ShopProduct.h"

class DealShopObj : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Node> deal, limitPanel, expire;
    engine::OptionalRef<engine::Label> discount, limitCount, expireTime;

    void Init(const ShopProduct&, bool isOver);
    FIELDS_AFTER(engine::Behaviour, deal, limitPanel, expire, discount, limitCount, expireTime);

private:
    void ShowExpiry(const ShopProduct&, bool isOver);
};
