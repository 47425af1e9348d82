/*
 * Makes the behaviours of the exchange screen known to the engine.
 */
#include "screens/exchange/StartExchange.h"

#include "screens/exchange/ExchangePage.h"

void StartExchange() {
    engine::AddBehaviourKinds<ExchangePage, ExchangeCategoryObj, ExchangeShopObj, ExchangeShopCashier>();
}
