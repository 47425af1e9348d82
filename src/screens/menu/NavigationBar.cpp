/*
 * Opens the pages behind the bar's buttons and keeps the bar in step with them. Init gives each
 * button a tap that goes through OnOpen, which closes what lies over the menu, selects the button,
 * opens the page and hands it to the menu. Refresh fits the tray to the buttons that the grid has
 * arranged, and currentpage tells a closing page whether another has taken its place.
 */
#include "screens/menu/NavigationBar.h"

#include "gamedata/progress/FeatureUnlocking.h"
#include "player/tools/UtilsUserPurchase.h"
#include "player/UserData.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/shop/ShopPage.h"

namespace {

constexpr std::int32_t trayMargin = 40;  // of the tray

MenuType TypeOf(const MainMenuObj& button) { return MenuType(button.Type); }

// None: the league doesn't exist yet.
Page* OpenPageOf(MenuType type) {
    switch (type) {
        case MenuType::hero: return CharacterPalettePage::OpenPage();
        case MenuType::mission: return MissionPage::OpenPage();
        case MenuType::inventory: return ItemBagPage::OpenPage();
        case MenuType::shop: return ShopPage::OpenPage();
        case MenuType::exchange: return ExchangePage::OpenPage();
        case MenuType::league: break;
    }
    return nullptr;
}

}  // namespace

void NavigationBar::Init() {
    for (const auto& button : btn_Menus) {
        const MenuType type = TypeOf(*button);
        button->Init({.Id = "menu_" + std::string(core::NameOf(type)), .isLock = type == MenuType::league});
        button->onclick = [type](MainMenuObj&) { OnOpen(type, [type] { return OpenPageOf(type); }); };
    }
    Refresh();
}

void NavigationBar::Refresh() {
    for (const auto& button : btn_Menus) {
        if (auto* feature = button->GetNode()->Get<FeatureUnlocking>()) feature->RefreshState();
        if (TypeOf(*button) != MenuType::shop) continue;
        // Taken off first, so that the tag goes once there is nothing to announce, and a repeated
        // Refresh doesn't add it twice.
        button->RemoveTag();
        if (Owner::User && Owner::Tools()->UserPurchase->IsShopNotification()) button->AddTag("free");
    }
    grid->LayOut();
    const auto shown = std::int32_t(grid->GetArranged().size());
    const bool isAnythingOpen = shown > 0;
    grid->GetNode()->SetActive(isAnythingOpen);
    tray->GetNode()->SetActive(isAnythingOpen);
    // With 4 buttons in cells of 150, the tray is 4 * 150 + 40 = 640 wide.
    tray->SetWidth(shown * std::int32_t(grid->cellWidth) + trayMargin);
}

void NavigationBar::OnOpen(MenuType type, const std::function<Page*()>& open) {
    MainMenuPage* menu = MainMenuPage::Instant.Get();
    if (!menu) return void(open());
    const engine::Ref<NavigationBar> bar = menu->bar;
    // The old pages close before the new one opens; the other way round, the new page would be
    // closed with them.
    menu->CloseAll();
    bar->UpdateBtn(type);
    Page* page = open();
    bar->currentpage = page;
    menu->GoAway(page);
    // No page came up, so no button may stay selected.
    if (!page) return bar->UpdateBtn({});
    page->AfterClose.Add("close-main", true, [bar] {
        // The bar may be gone by the time the page closes. If another page of the bar is active by
        // then, its button stays selected.
        if (bar && (!bar->currentpage || !bar->currentpage->isPageActive())) bar->UpdateBtn({});
    });
}

void NavigationBar::UpdateBtn(std::optional<MenuType> chosen) {
    for (const auto& button : btn_Menus) button->OnSelectItem(chosen && TypeOf(*button) == *chosen);
}

void NavigationBar::UpdateNotifOnMenu(MenuType type, std::int32_t notifCount) {
    if (!MainMenuPage::Instant) return;
    for (const auto& button : MainMenuPage::Instant->bar->btn_Menus)
        if (TypeOf(*button) == type) button->UpdateNotifCount(notifCount);
}
