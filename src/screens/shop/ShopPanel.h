// What one tab of the shop shows: a list of cards. A tap shows the thing in the cashier; where there is none, it buys.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/ScrollView.h"
#include "screens/shop/ShopFilter.h"
#include "screens/shop/ShopObj.h"

class ShopPanel : public engine::Behaviour {
public:
    ShopMenu menu{};
    bool isOpenCashier = false;
    engine::Ref<engine::Grid> grid;
    engine::Ref<ShopObj> pShopObj;
    engine::Ref<engine::ScrollView> scrollView;
    engine::OptionalRef<ShopFilter> filter;
    engine::OptionalRef<ShopObj> first;               // the first thing stands beside the list, large
    engine::OptionalRef<engine::Image> characteravtar;  // the hero who wears it

    void SetActive(bool);
    void Init(const std::string& wanted);  // the ID of the thing to choose, or to buy at once where there is no cashier
    void Refresh();                        // after a purchase
    FIELDS_AFTER(engine::Behaviour, menu, isOpenCashier, grid, pShopObj, scrollView, filter, first, characteravtar);

private:
    void Select(ShopObj&);
    void SelectFilter(const std::string& key);
    void ShowFirst(const ShopProduct&);
    std::vector<ShopObj*> Cells() const;
};
