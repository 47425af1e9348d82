/*
 * Checks the bar of tabs that a page brings along as data. The page's template lists the tabs and
 * names the function for each, and NavigationContainer::Open turns that list into menus and calls
 * the function of the starting tab. There is one shared container, reached through Instant, which
 * outlasts a page and is hidden or taken over by the next. The story shows which tab functions
 * ran.
 */
#include "screens/shared/navigation/NavigationContainer.h"

#include "ProjectPaths.h"
#include "arena/StartArena.h"
#include "screens/StartScreens.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/TestScreen.h"

namespace {

// The markup reaches this class by name: the container element fills the field listed in
// FIELDS_AFTER, and eventDelegate picks a function listed in CALLS_AFTER. A new tab function has
// to be listed there too.
struct DrawerPage : Screen<DrawerPage> {
    static constexpr std::string_view source = "tests/DrawerPage";
    NavigationContainer::NavigationContainerData container;
    std::string* story = nullptr;

    void OpenSocks() { *story += "socks "; }
    void OpenHats() { *story += "hats "; }
    FIELDS_AFTER(Page, container);
    CALLS_AFTER(Page, OpenSocks, OpenHats);
};

struct Frame : TestScreen {
    const engine::Node* source;

    Frame() {
        StartArena();
        StartScreens();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        engine::AddBehaviourKinds<DrawerPage>();
        // Three tabs, of which belts is hidden and socks is the default. The content node is named
        // by rootcontent, so that the container can show it later.
        source = Read(R"(<DrawerPage name="DrawerPage"><Panel/>
            <container header="drawer" rootcontent="content">
              <Propertys><tab Id="socks" isDefault="true" eventDelegate="OpenSocks"/>
              <tab Id="belts" isHide="true"/><tab Id="hats" eventDelegate="OpenHats"/></Propertys>
            </container><Node name="content"/></DrawerPage>)");
    }
    DrawerPage* Open(std::string_view tab = {}) {
        auto* page = dynamic_cast<DrawerPage*>(Page::Open(source));
        // Has to come before NavigationContainer::Open, which calls the starting tab's function
        // right away, and that writes through this pointer.
        page->story = &story;
        NavigationContainer::Open(*page, page->container, tab);
        return page;
    }
    // Lets a frame pass first, because the container waits that long to see whether another page
    // wants it.
    bool IsThereNext() {
        bench.Frame();
        return NavigationContainer::Instant->GetNode()->IsActive();
    }
};

TEST_F(Frame, OpensAtATabAndShowsThePageAMomentLater) {
    const engine::Ref<DrawerPage> page = Open();
    EXPECT_EQ(Story(), "socks ");
    EXPECT_TRUE(NavigationContainer::IsActiveContainer());
    // Two menus for three tabs, as the hidden one gets none.
    EXPECT_EQ(NavigationContainer::Instant->menus.size(), 2u);
    EXPECT_FALSE(page->container.rootcontent->IsActive());
    bench.Run(0.3);
    EXPECT_TRUE(page->container.rootcontent->IsActive());
    NavigationContainer::Instant->OnOpenMenuID("hats");
    EXPECT_EQ(Story(), "hats ");
    page->container.Propertys[0].notifCount = 3;
    // The count is plain data in the page, and the button shows it after this call.
    NavigationContainer::Instant->UpdateMenus();
    EXPECT_EQ(NavigationContainer::Instant->FindBtn("socks")->lb_NotifCount->text, "3");
    Open("nothing");
    EXPECT_EQ(Story(), "") << "a tab that isn't there opens none";
}

TEST_F(Frame, TheWayBackClosesThePage) {
    const engine::Ref<DrawerPage> page = Open();
    bench.Run(0.3);
    Story();
    ResourcePage::Instant->OnBack();
    // OnBack closes the page within the call, so the Ref is empty with no frame in between.
    EXPECT_FALSE(page);
    EXPECT_FALSE(NavigationContainer::IsActiveContainer());
    EXPECT_FALSE(IsThereNext());
}

TEST_F(Frame, TheNextPageTakesItOver) {
    DrawerPage* page = Open();
    Story();
    // The next page opens in the same frame as this one closes, so the container stays. It starts
    // at hats, and the default tab's function isn't called on the way.
    page->onClose();
    const engine::Ref<DrawerPage> next = Open("hats");
    EXPECT_TRUE(IsThereNext());
    EXPECT_EQ(Story(), "hats ");
    next->onClose();
    EXPECT_FALSE(IsThereNext());
}

}  // namespace
