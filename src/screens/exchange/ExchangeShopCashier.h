// The chosen offer: what it gives, what it costs, how many times at once, and the button to exchange.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "gamedata/shop/ExchangeData.h"
#include "screens/shared/CharacterPreview.h"
#include "screens/shared/rewards/ExchangeMaterialObj.h"

class ExchangeShopCashier : public engine::Behaviour {
public:
    engine::Ref<engine::Image> rewardIcon, worn;  // worn: costumes and heroes are shown live
    engine::Ref<engine::Label> rewardAmount, title, description, limitCount, expireText, unlockLevel, rounds;
    engine::Ref<engine::Node> limitPanel, expirePanel, lockPanel, padlock, isHave, amountRow;
    engine::Ref<engine::Grid> materialGrid;
    engine::Ref<ExchangeMaterialObj> material, request;
    engine::Ref<engine::Button> exchangeButton, exchange_addButton, exchange_reduceButton;

    void Refresh(const Shop::ExchangeData&);  // another offer, for one round
    void Refresh();                           // the same offer, after something has changed
    void OnAddExchangeAmount() { AddExchangeRound(1); }
    void OnReduceExchangeAmount() { AddExchangeRound(-1); }
    void OnExchange();
    const Shop::ExchangeData* exchangeData() const { return m_data; }  // none before the first
    std::int32_t exchange_amount() const { return m_exchange_amount; }

    void Removed() override;
    FIELDS_AFTER(engine::Behaviour, rewardIcon, worn, rewardAmount, title, description, limitCount, expireText, unlockLevel, rounds,
                 limitPanel, expirePanel, lockPanel, padlock, isHave, amountRow, materialGrid, material, request, exchangeButton,
                 exchange_addButton, exchange_reduceButton);
    CALLS(OnAddExchangeAmount, OnReduceExchangeAmount, OnExchange);

private:
    void AddExchangeRound(std::int32_t more);
    void ShowReward();
    void ShowMaterials();
    void ShowButtons();

    const Shop::ExchangeData* m_data = nullptr;
    std::int32_t m_exchange_amount = 1;
    engine::Ref<CharacterPreview> preview;
};
