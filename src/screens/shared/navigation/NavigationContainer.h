// The frame of the menu's big pages. It puts the page's title and the way back into the bar above, its tabs above its panel,
// and hides the menu behind a blurred island until the last page has closed.
//
//     class MissionPage : public Screen<MissionPage> {
//         NavigationContainer::NavigationContainerData container;
//         void OnInit() override { NavigationContainer::Open(*this, container, "daily"); }
//         ...                                                       // in its template:
//     <container header="missions" rootcontent="content">
//       <Propertys>
//         <tab Id="daily" isDefault="true" eventDelegate="ShowDaily"/>
//         <tab Id="weekly" eventDelegate="ShowWeekly"/>
//       </Propertys>
//     </container>
//
// A page that closes also closes its frame, or leaves it to the page that it was opened over; the way back closes the page. When
// another page opens in the same frame, the menu doesn't show in between.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Grid.h"
#include "screens/shared/navigation/MainMenuObj.h"
#include "ui/Screen.h"

class NavigationContainer : public Screen<NavigationContainer> {
public:
    static constexpr std::string_view source = "pages/NavigationContainer";

    struct NavigationContainerData {
        std::string header;                             // the key of the title
        engine::OptionalRef<engine::Node> rootcontent;  // shown once the frame has opened
        std::vector<MainMenuObj::Property> Propertys;   // a tab each
        engine::CallList onclose;                       // in place of closing the page, when the player goes back
        FIELDS(header, rootcontent, Propertys, onclose);
    };

    engine::Ref<engine::Node> t_menu;  // around the tabs
    engine::Ref<MainMenuObj> pTap;
    engine::Ref<engine::Grid> grid;
    engine::Ref<engine::ClipPlayer> anim;
    std::vector<engine::Ref<MainMenuObj>> menus;

    static bool IsActiveContainer() { return Instant && Instant->GetContainer(); }

    // The record belongs to the page. Without an ID its default tab opens. Without a background only the page's content shows: for
    // pages that don't lie over the menu.
    static void Open(Page&, NavigationContainerData&, std::string_view ID = {}, bool isbackground = true);

    void InitHeader();  // once more, when another page has used the bar above
    void OnOpenMenuID(std::string_view ID);
    MainMenuObj* FindBtn(std::string_view menuID) const;
    void UpdateMenus();  // after the page has changed its record
    void OnClose() override;  // at the end of the frame, unless another page takes it over
    void OnForceClose();      // at once

    void TakeState(const engine::Cause&);  // the clip calls it
    FIELDS_AFTER(Page, t_menu, pTap, grid, anim);
    CALLS_AFTER(Page, TakeState);

private:
    NavigationContainerData* GetContainer() const { return owner ? m_Container : nullptr; }
    void Init(Page&, NavigationContainerData&, std::string_view ID);
    void FillTabs(std::string_view ID);
    void OnOpenMenu(MainMenuObj&);
    void UpdateBtn(const MainMenuObj* chosen);
    void Leave(bool isRunningEvent);
    engine::Routine CloseLater();
    void GiveBack();

    engine::Ref<Page> owner;
    std::vector<engine::Ref<Page>> below;  // had the frame before
    NavigationContainerData* m_Container = nullptr;  // the owner's
    engine::Ref<MainMenuObj> currentBtn;
    engine::Running coro;
    bool isReady = false;
};
