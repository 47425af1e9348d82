/*
 * Lends one frame to one page at a time. Open hands the page and its record to Init, which sets
 * the bar above, builds the tabs and runs the event of the chosen one. `owner` and `m_Container`
 * stand for the current page, and `below` remembers the pages that had the frame before. Going
 * back and closing the page both reach OnClose, where Leave lets go of the page and CloseLater
 * hides the frame, unless a new Init stops it first.
 */
#include "screens/shared/navigation/NavigationContainer.h"

#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/lists/Choice.h"
#include "ui/lists/FillList.h"

using engine::Ref;

void NavigationContainer::Open(Page& page, NavigationContainerData& container, std::string_view ID, bool isbackground) {
    // Without a background the frame isn't touched: no tabs are built and no tab event runs.
    if (!isbackground) return container.rootcontent ? container.rootcontent->SetActive(true) : void();
    if (NavigationContainer* frame = GetOrOpen()) frame->Init(page, container, ID);
}

void NavigationContainer::Init(Page& page, NavigationContainerData& container, std::string_view ID) {
    // A page is listed once at most, and not under itself. If B opens over A, `below` holds A;
    // when B closes and A opens again, A is taken out and becomes the owner.
    std::erase(below, Ref<Page>(&page));
    if (owner && owner.Get() != &page) below.push_back(owner);
    owner = &page;
    m_Container = &container;
    page.AfterClose.Add("navigation-container", true, [frame = Ref<NavigationContainer>(this), closed = &page] {
        // An empty owner doesn't count as another page: after going back, Leave has already
        // cleared it, and the page below still has to return. OnClose comes before GiveBack,
        // because the page that returns must be able to stop the hiding that OnClose has started.
        const bool isOther = frame && frame->owner && frame->owner.Get() != closed;  // another page has taken it over
        if (!frame || isOther) return;
        frame->OnClose();
        frame->GiveBack();
    });
    GetNode()->SetActive(true);
    if (MainMenuPage::Instant) MainMenuPage::Instant->GoAway(&page);
    ResourcePage::HideResource();
    InitHeader();
    FillTabs(ID);
    // Hidden until the opening clip reports "open" to TakeState.
    if (container.rootcontent) container.rootcontent->SetActive(false);
    if (currentBtn) OnOpenMenu(*currentBtn);
    anim->Stop();
    anim->Play("openNavigationContain");
    PlaySfx(Sound::Playlist().sfx_paper(), true);
    // Stops the hiding that an earlier page may have started in this same frame.
    engine::Stop(coro);
    isReady = true;
}

void NavigationContainer::FillTabs(std::string_view ID) {
    // A copy, so that leaving out hidden tabs doesn't change the page's record.
    std::vector<MainMenuObj::Property> shown = m_Container->Propertys;
    std::erase_if(shown, [](const auto& each) { return each.isHide; });
    t_menu->SetActive(!shown.empty());
    menus.clear();
    currentBtn = nullptr;
    FillList(*grid, pTap, shown, [&](MainMenuObj& tab, const MainMenuObj::Property& record) {
        // A given ID sets isDefault aside. If nothing matches, no tab is chosen and no event runs;
        // if several match, the last one wins.
        if (ID.empty() ? record.isDefault : record.Id == ID) currentBtn = &tab;
        tab.Init(record);
        tab.onclick = [this](MainMenuObj& pressed) { OnOpenMenu(pressed); };
        tab.OnSelectItem(false);
        menus.emplace_back(&tab);
    });
}

void NavigationContainer::TakeState(const engine::Cause& told) {
    const NavigationContainerData* container = GetContainer();
    // Once the page has left, GetContainer gives null, and a late report from the clip shows
    // nothing.
    if (told.text == "open" && container && container->rootcontent) container->rootcontent->SetActive(true);
}

void NavigationContainer::InitHeader() {
    if (const NavigationContainerData* container = GetContainer())
        ResourcePage::GetOrOpen()->OnHeader(*owner, LanguageTools::LoadName(container->header), [frame = Ref<NavigationContainer>(this)] {
            if (frame) frame->OnClose();
        });
}

// ---- tabs

void NavigationContainer::OnOpenMenu(MainMenuObj& tab) {
    UpdateBtn(&tab);
    // A copy, because the event may lead to UpdateMenus, which overwrites the tab's record while
    // the list is running.
    const engine::CallList opened = tab.property().eventDelegate;
    opened.Run();
}
void NavigationContainer::UpdateBtn(const MainMenuObj* chosen) {
    currentBtn = const_cast<MainMenuObj*>(chosen);
    for (const auto& each : menus)
        if (each) each->OnSelectItem(each.Get() == chosen);
    if (chosen) Choice::Choose(*chosen);
}
void NavigationContainer::OnOpenMenuID(std::string_view ID) {
    if (MainMenuObj* tab = FindBtn(ID)) OnOpenMenu(*tab);
}
MainMenuObj* NavigationContainer::FindBtn(std::string_view menuID) const {
    const auto found = std::ranges::find_if(menus, [&](const auto& each) { return each && each->property().Id == menuID; });
    return found == menus.end() ? nullptr : found->Get();
}

void NavigationContainer::UpdateMenus() {
    const NavigationContainerData* container = GetContainer();
    if (!container) return;
    for (const MainMenuObj::Property& record : container->Propertys)
        if (MainMenuObj* tab = FindBtn(record.Id)) {
            // Init resets the look of the tab, so the choice is set again. Records without a tab,
            // such as those hidden at opening, are passed over and get none here.
            tab->Init(record);
            tab->OnSelectItem(tab == currentBtn.Get());
        }
}

// ---- closing

// Going back runs what the page has set for it, or else closes the page. A page that has already closed is left alone.
void NavigationContainer::Leave(bool isRunningEvent) {
    // Everything is cleared before the page hears of it. Closing the page calls OnClose again, and
    // that call has to end at isReady.
    isReady = false;
    const Ref<Page> page = std::exchange(owner, nullptr);
    const NavigationContainerData* container = std::exchange(m_Container, nullptr);
    if (!isRunningEvent || !page || !page->isPageActive()) return;
    const engine::CallList closing = container->onclose;
    closing.IsEmpty() ? page->onClose() : closing.Run();
}

void NavigationContainer::OnClose() {
    if (!isReady || !IsAlive()) return;
    Leave(true);
    engine::Stop(coro);
    coro = Run(CloseLater());
}
engine::Routine NavigationContainer::CloseLater() {
    // Leaves the rest of the frame for another page to take over, so the menu doesn't flash up in
    // between.
    co_await engine::FrameEnd();
    GetNode()->SetActive(false);
}
void NavigationContainer::GiveBack() {
    // Pages that have closed in the meantime are dropped; the latest one still active gets the
    // frame.
    std::erase_if(below, [](const Ref<Page>& page) { return !page || !page->isPageActive(); });
    if (!below.empty()) below.back()->onInit();  // opens it again
}
void NavigationContainer::OnForceClose() {
    // Leave is skipped if it has already run, but the frame is hidden in either case and a waiting
    // CloseLater is stopped.
    if (isReady) Leave(true);
    engine::Stop(coro);
    GetNode()->SetActive(false);
}
