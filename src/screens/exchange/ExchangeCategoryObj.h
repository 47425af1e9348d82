// A shelf with the offers of one kind, as high as they need, and the time left if they end.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/exchange/ExchangeShopObj.h"

class ExchangeCategoryObj : public engine::Behaviour {
public:
    using Offers = std::vector<const Shop::ExchangeData*>;

    engine::Ref<engine::Label> ui_categoryText, ui_categoryTime;
    engine::Ref<engine::Image> ui_categoryIcon;
    engine::Ref<engine::Grid> ui_gridObjs;
    engine::Ref<ExchangeShopObj> cell;

    std::vector<ExchangeShopObj*> Init(const std::string& category, const Offers&);  // returns its cells
    FIELDS_AFTER(engine::Behaviour, ui_categoryText, ui_categoryTime, ui_categoryIcon, ui_gridObjs, cell);
};
