// Random presses in bag, chests and exchange: every page can be reached, and the way leads back to the menu.
#include <algorithm>
#include <set>

#include "engine/Random.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/bag/PocketPage.h"
#include "screens/exchange/ExchangePage.h"
#include "screens/menu/NavigationBar.h"
#include "screens/progression/missions/MissionPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/opening/OpeningScene.h"
#include "screens/shared/world/MainWorld.h"
#include "shared/OverMenu.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

struct Fingers : OverMenu {
    Fingers() {
        // The clock is set before the menu opens, so the menu is already built for this date.
        bench.SetTime("2026-12-19 12:30:00");
        OpenMenu();
    }
    // Collects the active buttons that belong to some page, leaving out the main menu and the
    // resource bar. Random presses thus stay inside the opened pages, and an empty result means
    // that none of those offers a button.
    static std::vector<engine::Button*> Buttons() {
        std::vector<engine::Button*> buttons;
        for (engine::Button* each : engine::FindAll<engine::Button>()) {
            const Page* page = each->GetNode()->IsActive() ? each->GetNode()->GetAbove<Page>() : nullptr;
            if (page && page != MainMenuPage::Instant.Get() && page != ResourcePage::Instant.Get()) buttons.push_back(each);
        }
        return buttons;
    }
};

TEST_F(Fingers, FindTheBarAgainAfterTheBoosters) {
    PocketPage::OpenBoosters();
    bench.Run(1);
    ASSERT_TRUE(PocketPage::Instant);
    bench.PressKey(engine::Key::escape);
    bench.Run(1);
    EXPECT_FALSE(PocketPage::Instant);
    EXPECT_TRUE(ResourcePage::Instant->isOpen());
    EXPECT_FALSE(ResourcePage::Instant->headerZone.trans->IsActive());
}

TEST_F(Fingers, FindTheirWayThroughTheBagAndBack) {
    const std::pair<MenuType, Page* (*)()> ways[] = {{MenuType::inventory, []() -> Page* { return ItemBagPage::OpenPage(); }},
                                                     {MenuType::exchange, []() -> Page* { return ExchangePage::OpenPage(); }},
                                                     {MenuType::mission, []() -> Page* { return MissionPage::OpenPage(); }}};
    // Kept for comparison at the end: whatever changes the music volume on the way has to restore
    // it.
    const float music = Sound::MusicVolume();
    const auto wanted = {"ItemBagPage", "ExchangePage", "GachaBoxPage", "GachaOpeningScene", "PocketPage", "EnhanceItemPage"};
    std::set<std::string> seen;
    const auto isAllSeen = [&] { return std::ranges::all_of(wanted, [&](const char* name) { return seen.contains(name); }); };
    // At least 500 presses, then more until each wanted page has been seen, but no more than 3000,
    // so that an unreachable page ends in a failure and not in an endless loop.
    for (int i = 0; i < 500 || (i < 3000 && !isAllSeen()); ++i) {
        const auto buttons = Buttons();
        // Round 0 always enters here. Later, every 40th round jumps to another page, so that the
        // presses don't circle in one corner.
        if (buttons.empty() || i % 40 == 0) {
            const auto& [type, open] = ways[engine::RandomWhole(0, 3)];
            NavigationBar::OnOpen(type, open);
        } else {
            buttons[std::size_t(engine::RandomWhole(0, std::int32_t(buttons.size())))]->Click();
        }
        // Popups also come uninvited: the alert in rounds 50, 140, 230, the boosters in rounds 30,
        // 90, 150.
        if (i % 90 == 50) SystemAlertPopup::OpenPage();
        if (i % 60 == 30) PocketPage::OpenBoosters();
        bench.Run(engine::RandomReal(0, 0.8f), 0.05);
        // The list can hold empty handles, which are noted as an empty name.
        for (const auto& each : Page::Pages) seen.insert(each ? each->GetNode()->name : "");
        ASSERT_EQ(engine::FindAll<ResourcePage>().size(), 1u) << i;
        ASSERT_LE(engine::FindAll<CharacterPreview>().size(), 3u) << i;
    }
    // Closing one page can bring another to the front, so this is repeated with a second in
    // between. The inner loop walks a copy, because onClose may change the list.
    for (int i = 0; i < 10; ++i) {
        for (const auto& each : std::vector(Page::Pages))
            if (each && each->isPageActive() && each.Get() != MainMenuPage::Instant.Get() && each.Get() != ResourcePage::Instant.Get())
                each->onClose();
        bench.Run(1);
    }
    bench.Run(2);
    for (const char* name : wanted)
        EXPECT_TRUE(seen.contains(name)) << name;
    EXPECT_EQ(MainMenuPage::Instant->panel->alpha, 1);
    EXPECT_EQ(engine::FindAll<CharacterPreview>().size(), 1u);
    EXPECT_FLOAT_EQ(Sound::MusicVolume(), music);
}

}  // namespace
