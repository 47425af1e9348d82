/*
 * Closes pages by layer: either those up to the content layer together with the island world, or
 * the active content pages and popups other than a given room.
 */
#include "screens/lobby/CloseScreens.h"

#include "screens/shared/world/MainWorld.h"
#include "ui/Page.h"

void CloseScreens() {
    std::vector<engine::Ref<Page>> screens = Page::Pages;
    std::erase_if(screens, [](const auto& page) { return !page || page->pageLayer > Page::layer::ContentPage; });
    Page::Clear(screens);
    MainWorld::OnClose();
}

void CloseWhatLiesOver(const Page& room) {
    // Walks a copy, since onClose may take pages out of Page::Pages during the loop.
    for (const engine::Ref<Page>& page : std::vector(Page::Pages)) {
        const bool isOver = page && page.Get() != &room && page->isPageActive() &&
                            (page->pageLayer == Page::layer::ContentPage || page->pageLayer == Page::layer::Popup);
        if (isOver && !page->isDontDestroyOnClose) page->onClose();
    }
}
