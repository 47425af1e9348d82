#include "screens/social/Surroundings.h"

#include "engine/widgets/Backdrop.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"

void Surroundings::Show(Page& page, engine::Node& behind, const ResourcePage::Currencies& currencies) {
    page.OnSendToTop();
    page.PlaySfx(Sound::Playlist().sfx_paper());
    if (!behind.IsActiveSelf()) {
        behind.Get<engine::Backdrop>()->camera = engine::Camera::Main();
        behind.SetActive(true);
    }
    if (Manager::gameState > Manager::GameState::mainmenu) return;
    ResourcePage::OpenPage(page, {}, {}, Page::layer::ContentPage, ResourcePage::Style::OnlyResourse, currencies);
}
