// The bar below the menu: heroes, missions, bag, shop, trade, league. One of its pages is open at a time; when the next one opens
// in the same frame, the menu doesn't show in between.
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/GamePages.h"
#include "screens/shared/navigation/MainMenuObj.h"
#include "ui/Page.h"

class NavigationBar : public engine::Behaviour {
public:
    engine::Ref<engine::Grid> grid;
    engine::Ref<engine::Widget> tray;  // as long as what lies in it
    std::vector<engine::Ref<MainMenuObj>> btn_Menus;  // each with its MenuType

    void Init();
    void Refresh();  // only what is open to the player, and what is there
    void OnOpen(MenuType, const GamePages::Opening&);
    void UpdateNotifOnMenu(MenuType, std::int32_t notifCount);

    FIELDS_AFTER(engine::Behaviour, grid, tray, btn_Menus);

private:
    void UpdateBtn(std::optional<MenuType> chosen);
    engine::Ref<Page> currentpage;
};
