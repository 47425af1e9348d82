// Where materials become something better: shelves of offers, and the cashier for the chosen one.
//
//     NavigationBar::OnOpen(MenuType::exchange, [=] { return ExchangePage::OpenPage({"costume", "ex_astronaut"}); });
#pragma once
#include "engine/widgets/ScrollView.h"
#include "engine/widgets/Table.h"
#include "screens/exchange/ExchangeCategoryObj.h"
#include "screens/exchange/ExchangeShopCashier.h"
#include "screens/shared/navigation/NavigationContainer.h"

class ExchangePage : public Screen<ExchangePage> {
public:
    static constexpr std::string_view source = "pages/ExchangePage";
    struct Direct {
        std::string category = "all";  // a tab: all, costume, consumable
        std::string define;            // an offer there; none: the first
    };

    NavigationContainer::NavigationContainerData navigationContainerData;
    engine::Ref<engine::Table> shelves;
    engine::Ref<engine::ScrollView> scrollView;
    engine::Ref<ExchangeCategoryObj> shelf;
    engine::Ref<ExchangeShopCashier> cashier;

    using Screen::OpenPage;
    static ExchangePage* OpenPage(const Direct&);

    static bool IsHave(const Shop::ExchangeData&);  // the player owns it, and can't own another

    void OnInit() override;
    engine::Routine OnLoad() override;
    void OnTab(const engine::Cause&);
    void Selector(ExchangeShopObj&);
    void Refresh();  // updates the cells and the cashier

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, navigationContainerData, shelves, scrollView, shelf, cashier);
    CALLS_AFTER(Page, OnTab);

    std::vector<engine::Ref<ExchangeShopObj>> cells;  // of the open tab

private:
    Direct direct;
};
