#include "screens/social/Surroundings.h"

#include "engine/widgets/Backdrop.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"
#include "screens/GamePages.h"

namespace {

struct Shown {
    engine::Ref<Page> page;
    ResourcePage::Currencies currencies;
};
std::vector<Shown> open;  // one may lie over another: a profile over the friends

void ShowBar(const ResourcePage::Currencies& currencies) {
    if (Manager::gameState > Manager::GameState::mainmenu) return;
    if (ResourcePage* bar = ResourcePage::OpenPage(Page::layer::ContentPage, currencies)) bar->OnHideHeader();
}

void Leave(const Page* page) {
    std::erase_if(open, [page](const Shown& each) { return !each.page || each.page.Get() == page; });
}

}  // namespace

void Surroundings::Show(Page& page, engine::Node& behind, const ResourcePage::Currencies& currencies) {
    page.OnSendToTop();
    page.PlaySfx(Sound::Playlist().sfx_paper());
    if (!behind.IsActiveSelf()) {
        behind.Get<engine::Backdrop>()->camera = engine::Camera::Main();
        behind.SetActive(true);
    }
    Leave(&page);
    open.push_back({&page, currencies});
    ShowBar(currencies);
    page.AfterClose.Add("surroundings", true, [closed = &page] {
        Leave(closed);
        open.empty() ? GamePages::RestoreHeader() : ShowBar(open.back().currencies);
    });
}
