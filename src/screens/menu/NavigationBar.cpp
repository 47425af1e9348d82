#include "screens/menu/NavigationBar.h"

#include "gamedata/progress/FeatureUnlocking.h"
#include "player/tools/UtilsUserPurchase.h"
#include "player/UserData.h"
#include "screens/menu/MainMenuPage.h"

namespace {

constexpr std::int32_t margin = 40;  // of the tray

MenuType TypeOf(const MainMenuObj& button) { return MenuType(button.Type); }

const GamePages::Door<Page*()>* DoorOf(MenuType type) {
    switch (type) {
        case MenuType::hero: return &GamePages::OpenRoster;
        case MenuType::mission: return &GamePages::OpenMissions;
        case MenuType::inventory: return &GamePages::OpenBag;
        case MenuType::shop: return &GamePages::OpenShop;
        case MenuType::exchange: return &GamePages::OpenExchange;
        case MenuType::league: return nullptr;
    }
    return nullptr;
}

}  // namespace

void NavigationBar::Init() {
    for (const auto& button : btn_Menus) {
        const MenuType type = TypeOf(*button);
        button->Init({.Id = "menu_" + std::string(core::NameOf(type)), .isLock = !DoorOf(type)});
        button->onclick = [this, type](MainMenuObj&) {
            if (const auto* door = DoorOf(type)) OnOpen(type, [door] { return (*door)(); });
        };
    }
    Refresh();
}

void NavigationBar::Refresh() {
    for (const auto& button : btn_Menus) {
        if (auto* feature = button->GetNode()->Get<FeatureUnlocking>()) feature->RefreshState();
        const auto* door = DoorOf(TypeOf(*button));
        if (door && !*door) button->GetNode()->SetActive(false);
        if (TypeOf(*button) != MenuType::shop) continue;
        button->RemoveTag();
        if (Owner::User && Owner::Tools()->UserPurchase->IsShopNotification()) button->AddTag("free");
    }
    grid->LayOut();
    const auto shown = std::int32_t(grid->GetArranged().size());
    const bool isAnythingOpen = shown > 1;  // the league alone is none
    grid->GetNode()->SetActive(isAnythingOpen);
    tray->GetNode()->SetActive(isAnythingOpen);
    tray->SetWidth(shown * std::int32_t(grid->cellWidth) + margin);
}

void NavigationBar::OnOpen(MenuType type, const GamePages::Opening& opening) {
    auto& menu = *GetNode()->GetAbove<MainMenuPage>();
    if (const engine::Ref<Page> last = std::exchange(currentpage, nullptr); last && last->isPageActive()) last->onClose();
    UpdateBtn(type);
    Page* page = opening();
    currentpage = page;
    menu.GoAway(page);
    if (!page) return UpdateBtn({});
    page->AfterClose.Add("close-main", true, [bar = engine::Ref<NavigationBar>(this), type] {
        if (bar && (!bar->currentpage || !bar->currentpage->isPageActive())) bar->UpdateBtn({});
    });
}

void NavigationBar::UpdateBtn(std::optional<MenuType> chosen) {
    for (const auto& button : btn_Menus) button->OnSelectItem(chosen && TypeOf(*button) == *chosen);
}

void NavigationBar::UpdateNotifOnMenu(MenuType type, std::int32_t notifCount) {
    const auto found = std::ranges::find_if(btn_Menus, [&](const auto& button) { return TypeOf(*button) == type; });
    if (found != btn_Menus.end()) (*found)->UpdateNotifCount(notifCount);
}
