/*
 * Brings a page to the top with a sound, fills the space behind it and, up to the main menu state,
 * opens the currency bar.
 */
#include "screens/social/Surroundings.h"

#include "engine/widgets/Backdrop.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"
#include "screens/shared/world/MainWorld.h"

void Surroundings::Show(Page& page, engine::Node& behind, const ResourcePage::Currencies& currencies) {
    page.OnSendToTop();
    page.PlaySfx(Sound::Playlist().sfx_paper());
    // A node that is already active keeps its picture when Show is called again.
    if (!behind.IsActiveSelf()) {
        engine::Texture* island = MainWorld::BackgroundObject::Blurred();  // over the menu, whose hero would show beside the page
        behind.Get<engine::Image>()->texture = island;
        // The live backdrop works only when there is no blurred picture to show instead.
        behind.Get<engine::Backdrop>()->SetEnabled(!island);
        behind.Get<engine::Backdrop>()->camera = engine::Camera::Main();
        behind.SetActive(true);
    }
    if (Manager::gameState > Manager::GameState::mainmenu) return;
    ResourcePage::OpenPage(page, {}, {}, Page::layer::ContentPage, ResourcePage::Style::OnlyResourse, currencies);
}
