// One offer in the list: what one gets, whether it can be had now, and whether he owns it already.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/shop/ExchangeData.h"

class ExchangeShopObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> rewardIcon, wearer;  // an accessory looks the same for all heroes
    engine::Ref<engine::Label> amount;
    engine::Ref<engine::Node> isReady, isEvent, isHave;

    void Init(const Shop::ExchangeData&);
    void Refresh();
    void Exchange();  // chooses it
    const Shop::ExchangeData& exchangeData() const { return *m_data; }
    FIELDS_AFTER(engine::Behaviour, rewardIcon, wearer, amount, isReady, isEvent, isHave);
    CALLS(Exchange);

private:
    const Shop::ExchangeData* m_data = nullptr;
};
