// One offer in the list: what it gives, whether it is available now, and whether the player already owns it.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/shop/ExchangeData.h"

class ExchangeShopObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> rewardIcon, wearer;  // wearer: the hero that an accessory belongs to
    engine::Ref<engine::Label> amount;
    engine::Ref<engine::Node> isReady, isEvent, isHave;

    void Init(const Shop::ExchangeData&);
    void Refresh();
    void Exchange();  // selects it
    const Shop::ExchangeData& exchangeData() const { return *m_data; }
    FIELDS_AFTER(engine::Behaviour, rewardIcon, wearer, amount, isReady, isEvent, isHave);
    CALLS(Exchange);

private:
    const Shop::ExchangeData* m_data = nullptr;
};
