// The bar below the menu: heroes, missions, bag, shop, trade, league. When one of its pages opens, all others over the menu close,
// and the menu doesn't show in between.
//
//     NavigationBar::OnOpen(MenuType::inventory, ItemBagPage::OpenPage);
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/shared/navigation/MainMenuObj.h"
#include "screens/shared/navigation/MenuType.h"
#include "ui/Page.h"

class NavigationBar : public engine::Behaviour {
public:
    // From anywhere. Without a menu, as in a match, the page only opens.
    static void OnOpen(MenuType, const std::function<Page*()>& open);
    static void UpdateNotifOnMenu(MenuType, std::int32_t notifCount);

    engine::Ref<engine::Grid> grid;
    engine::Ref<engine::Widget> tray;  // as long as its content
    std::vector<engine::Ref<MainMenuObj>> btn_Menus;  // each with its MenuType

    void Init();
    void Refresh();  // shows only what the player has unlocked

    FIELDS_AFTER(engine::Behaviour, grid, tray, btn_Menus);

private:
    void UpdateBtn(std::optional<MenuType> chosen);
    engine::Ref<Page> currentpage;
};
