// The menu without servers: searches find no room, every page opens, and random presses do no harm.
#include "engine/Random.h"
#include "flow/NoServer.h"
#include "player/views/Record.h"
#include "engine/widgets/inside/Pick.h"
#include "player/views/Inventory.h"
#include "screens/bag/EnhanceItemPage.h"
#include "screens/bag/ItemBagPage.h"
#include "screens/bag/PocketPage.h"
#include "screens/heroes/ChangeAvatarPage.h"
#include "screens/heroes/CharacterPalettePage.h"
#include "screens/heroes/CustomCharacterPage.h"
#include "screens/menu/EffectEndGameRewards.h"
#include "screens/menu/InviteBanner.h"
#include "screens/menu/NavigationBar.h"
#include "screens/menu/Playzone.h"
#include "screens/menu/SelectModePage.h"
#include "screens/progression/daily/DailyLoginPage.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/progression/rank/RankTirePage.h"
#include "screens/settings/SettingsMenuPage.h"
#include "screens/shared/bar/ResourcePage.h"
#include "screens/shared/world/MainWorld.h"
#include "screens/shop/ShopPage.h"
#include "screens/social/FriendslistPage.h"
#include "screens/social/PlayerProfilePage.h"
#include "shared/OverMenu.h"
#include "ui/overlays/LoadingPage.h"

namespace {

struct Menu : OverMenu {
    // A member, so it is ready before the constructor's body opens the menu, and it stays for the
    // whole test.
    const NoServer noServer{bench};
    MainMenuPage* menu = nullptr;

    Menu() {
        bench.SetTime("2026-12-19 12:30:00");  // a season runs
        OpenMenu();
        menu = MainMenuPage::Instant.Get();
    }
    // Shown means completely shown: opaque, with its buttons and hero, an unblurred background and
    // the camera on. A menu that is still fading in doesn't count. The menu must exist when this
    // is called.
    static bool IsShown() {
        const MainMenuPage& menu = *MainMenuPage::Instant;
        return menu.panel->alpha == 1 && engine::FindNode("solo") && menu.characterCenter->GetNode()->IsActive() &&
               !MainWorld::instand->background.blur->IsActive() && MainWorld::instand->maincam->IsEnabled();
    }
    static bool IsMasked() { return InterfaceSystem::instan()->t_maskNotClick->IsActive(); }
    // Leads out of the menu, into a match, or to the server, which isn't there.
    static bool IsOutside(const engine::Node& button) {
        return button.GetAbove<SettingsMenuPage>() || button.GetAbove<ChangeAvatarPage>() || button.name == "practice" ||
               button.name == "try";
    }
    // The page below has closed; this one still has its title and "back", which leads to the menu.
    template <class Open> void GoBackFrom() {
        bench.Run(0.5);
        EXPECT_FALSE(IsShown());
        ASSERT_TRUE(ResourcePage::Instant->headerZone.trans->IsActive()) << "no way back";
        ResourcePage::Instant->OnBack();
        bench.Run(0.5);
        EXPECT_FALSE(Open::Instant);
        EXPECT_TRUE(IsShown());
    }
    static std::size_t CountHeroes() { return engine::FindAll<CharacterPreview>().size(); }
};

TEST_F(Menu, StayingOvernightOpensTheNewDaysGifts) {
    bench.Run(1);
    const auto days = Owner::User->Record->DailyLogin().Value();
    // The date moves on by two days, but the count must rise by one: it counts the days on which
    // the player was there.
    bench.SetTime("2026-12-21 12:30:00");
    menu->StayOnMainMenu();
    ASSERT_TRUE(bench.RunUntil([] { return bool(DailyLoginPage::Instant); }));
    EXPECT_EQ(Owner::User->Record->DailyLogin().Value(), days + 1);
    DailyLoginPage::Instant->onClose();
    bench.Run(1);
    // The same date again, so the page must stay closed this time.
    menu->StayOnMainMenu();
    bench.Run(1);
    EXPECT_FALSE(DailyLoginPage::Instant) << "once a day";
}

TEST_F(Menu, TheHeroWavesOnceTheMenuIsVisible) {
    // The menu is closed and opened anew, because the greeting from the fixture's start may be
    // over. The state is read as soon as the menu is ready, before the hero goes on to something
    // else.
    menu->onClose();
    FlowParts::Get().screens.OpenMainMenu();
    bench.RunUntil(MainMenuPage::IsReady);
    const CharacterPreview* hero = CharacterPreview::Find(CharacterCenter::previewID);
    ASSERT_TRUE(hero);
    EXPECT_EQ(hero->avatar()->animation->GetState(), AnimState::hello);
}

TEST_F(Menu, StepsAsideForAPageAndComesBack) {
    ASSERT_TRUE(IsShown());
    bench.Tap("heroes");
    bench.Run(0.5);
    ASSERT_TRUE(CharacterPalettePage::Instant);
    EXPECT_FALSE(IsShown());
    EXPECT_FALSE(IsMasked());
    // Two pages now keep the menu away. Closing the second must not bring it back while the first
    // is open.
    MainMenuPage::LeaveMenu(FriendslistPage::OpenPage);  // a second one over it
    FriendslistPage::Instant->onClose();
    bench.Run(0.5);
    EXPECT_FALSE(IsShown()) << "the first one is still there";
    bench.Tap("header/back");
    bench.Run(0.5);
    EXPECT_TRUE(IsShown());
}

TEST_F(Menu, WaitsWhileTheShopFollowsTheRanks) {
    MainMenuPage::LeaveMenu(RankTirePage::OpenPage);
    bench.Run(0.5);
    // The rank page closes and the shop opens in its place. The menu must not take the gap between
    // them for the end of the visit.
    RankTirePage::Instant->piece->OnGotoExchange();
    bench.Run(0.5);
    EXPECT_FALSE(RankTirePage::Instant);
    ASSERT_TRUE(ShopPage::Instant);
    EXPECT_FALSE(IsShown());
    ShopPage::Instant->onClose();
    bench.Run(0.5);
    EXPECT_TRUE(IsShown());
}

TEST_F(Menu, IsBehindAShopThatWasOpenedFromAHeroOfTheShop) {
    // Opens the shop the way the navigation bar does, and gives the pages time to change.
    const auto shop = [this] {
        NavigationBar::OnOpen(MenuType::shop, [] { return ShopPage::OpenPage(); });
        bench.Run(0.5);
    };
    shop();
    CustomCharacterPage::OpenPage({.characterData = Character::CharacterData::GetDefaultCharacter()});
    bench.Run(0.5);
    // The second visit must close the hero's page and still leave a single step back to the menu,
    // not a chain through the earlier pages.
    shop();  // to buy gems for the hero
    EXPECT_FALSE(CustomCharacterPage::Instant);
    GoBackFrom<ShopPage>();
}

TEST_F(Menu, WaitsForPagesAboveAPageThatCloses) {
    MainMenuPage::LeaveMenu(FriendslistPage::OpenPage);
    bench.Run(0.5);
    PocketPage::Open(PocketPage::UsingItemType::pocket, {});
    bench.Run(0.5);
    // The lower page closes first, while the pocket is still open above it. The menu has to wait
    // for the pocket as well.
    FriendslistPage::Instant->onClose();
    GoBackFrom<PocketPage>();
}

// Whichever page is open, the shop replaces it, and "back" leads to the menu.
TEST_F(Menu, MoneyCanBeBoughtWhereverItIsCounted) {
    const auto submenu = [this](const char* name) { return [this, name] { menu->OpenSubmenu(name); }; };
    // The iron is reached through the bag, which must be open before one of its items can be. The
    // player needs at least one costume for this.
    const auto enhance = [this] {
        menu->HideInterface([] { ItemBagPage::OpenPage(); }, true);
        bench.Run(0.5);
        EnhanceItemPage::OpenPage(Owner::User->Inventory->Costumes.front());
    };
    const std::pair<const char*, std::function<void()>> places[] = {
        {"friends", submenu("friend")},
        {"letters", submenu("mail")},
        {"news", submenu("news")},
        {"ranks", submenu("rank")},
        {"pass", [this] { menu->OnBattlePass(); }},
        {"modes", [] { MainMenuPage::LeaveMenu(SelectModePage::OpenPage); }},
        {"boosters", PocketPage::OpenBoosters},
        {"level gifts", [] { MainMenuPage::LeaveMenu([] { return LevelRewardPage::OpenPage(); }); }},
        {"a hero", [this] { menu->OnCustomCharacter(); }},
        {"profile", [] { MainMenuPage::LeaveMenu([] { return PlayerProfilePage::Open(Owner::User); }); }},
        {"an iron", enhance}};
    // Each place is opened from the menu, and each round ends there, so the next one starts from
    // the same state.
    for (const auto& [name, open] : places) {
        SCOPED_TRACE(name);
        open();
        bench.Run(1);
        const auto purses = engine::FindAll<ResourceObj>();
        // Several purses can exist at once, some of them hidden or covered. The one to use has an
        // active plus button that is also the topmost thing at its own point on the screen, so
        // that a finger would really hit it.
        const auto seen = std::ranges::find_if(purses, [](const ResourceObj* each) {
            const engine::Node* plus = each->btn->GetNode();
            const engine::Vec3 at = engine::Root::Get()->camera->ToScreen(plus->GetPosition());
            return plus->IsActive() && engine::PickAt({at.x, at.y}).node.Get() == plus;
        });
        // Without a purse that can be reached, the next line would read past the end of the list.
        ASSERT_NE(seen, purses.end());
        (*seen)->btn->Click();
        bench.Run(1);
        ASSERT_TRUE(ShopPage::Instant && ShopPage::Instant->isPageActive());
        // Of the content pages, the shop and the two bars that go with it may be open. Any other
        // would be the old page, left behind under the shop.
        for (const auto& page : Page::Pages)
            if (page->pageLayer == Page::layer::ContentPage && page->isPageActive()) {
                EXPECT_THAT(page->GetNode()->name, testing::AnyOf("ShopPage", "NavigationContainer", "ResourcePage"));
            }
        ResourcePage::Instant->OnBack();
        bench.Run(0.5);
        EXPECT_TRUE(IsShown());
    }
}

TEST_F(Menu, ASearchThatFindsNothingEndsInTheMenu) {
    bench.Tap("solo");
    // One second into the search, presses are blocked and the buttons have made way for the sign
    // of the search, but the hero stays in view.
    bench.Run(1);
    EXPECT_TRUE(IsMasked());
    EXPECT_FALSE(engine::FindNode("solo"));
    EXPECT_TRUE(engine::FindNode("searching"));
    EXPECT_TRUE(menu->characterCenter->GetNode()->IsActive());
    // By now 32 seconds have passed since the tap, and the search must have given up and undone
    // all of this.
    bench.Run(31);
    EXPECT_FALSE(IsMasked());
    EXPECT_TRUE(IsShown());
}

TEST_F(Menu, ModesTurnInACircleAndATapPlaysOne) {
    bench.Tap("modes");
    bench.Run(0.5);
    SelectModePage& page = *SelectModePage::Instant;
    // Finds the card that is marked as chosen. One must be marked, since the result is used
    // without a check.
    const auto chosen = [&] {
        const auto card = std::ranges::find_if(page.modeObjs, [](const auto& each) { return each->t_chosen->IsActive(); });
        return (*card)->playModeData()->ID;
    };
    // The names are copied, because the last one is compared after the page and its cards are
    // gone.
    const std::string first = page.modeObjs.front()->playModeData()->ID, last = page.modeObjs.back()->playModeData()->ID;
    // Goes once round the circle. With three cards, three steps to the right visit each one and
    // end at the first again. One step to the left from there must then lead to the last.
    for (const auto& each : page.modeObjs) {
        EXPECT_EQ(chosen(), each->playModeData()->ID);
        page.OnRight();
    }
    EXPECT_EQ(chosen(), first);
    page.OnLeft();
    EXPECT_EQ(chosen(), last);
    page.modeObjs.front()->OnSelect();  // asks first
    EXPECT_TRUE(page.modeObjs.front()->freeForAllTap->IsActive());
    EXPECT_EQ(chosen(), first);
    // This card starts right away: the page closes and the search is prepared for its mode.
    page.modeObjs.back()->OnSelect();
    EXPECT_FALSE(SelectModePage::Instant);
    EXPECT_TRUE(menu->playzone->IsOnTheWay());
    EXPECT_EQ(PlayingCompact::CurrentPreparingData->modeData->ID, last);
}

TEST_F(Menu, PlayingAgainLeadsStraightIntoARoom) {
    // The wish to play again is left behind before the menu is opened anew, as after a match, and
    // the new menu has to act on it.
    Owner::Tools()->Local->MatchMaking->EventOnResumeGame({.resumeEvent = UtilsMatchMaking::ResumeEvent::Replay,
                                                           .launch = LaunchMode::LaunchType::CASUAL,
                                                           .playmodeID = "mode_ffa",
                                                           .code = "ABCD12"});
    menu->onClose();
    FlowParts::Get().screens.OpenMainWorld();
    FlowParts::Get().screens.OpenMainMenu();
    bench.Run(3);
    EXPECT_TRUE(LoadingPage::IsCovering());
    // Asked through Instant, because the fixture's own pointer still means the menu that was
    // closed.
    EXPECT_TRUE(MainMenuPage::Instant->playzone->IsOnTheWay());
    // Nobody else comes, so the search must run out and take the loading page away with it.
    bench.Run(32);
    EXPECT_FALSE(LoadingPage::IsCovering()) << "the others are gone: the player is in the menu";
    EXPECT_TRUE(MainMenuPage::IsReady() && IsShown());
}

TEST_F(Menu, AnInvitationIsShownOnceAndForHalfAMinute) {
    const std::int64_t now = Service::Time::TimeServer::master.UnixTime();
    const auto isShown = [] { return engine::FindNode("banner") != nullptr; };
    // This one is 31 seconds old as it arrives, just beyond the half minute, and must not appear
    // at all.
    menu->invite->NewInvite("Mo", "ABCD12", "late", now - 31, {});
    EXPECT_FALSE(isShown());
    menu->invite->NewInvite("Mo", "ABCD12", "first", now, {});
    EXPECT_TRUE(isShown());
    // A newer invitation takes the place of the one on show, and its time starts afresh: still
    // there after 29 seconds, gone after 31.
    menu->invite->NewInvite("Jo", "ABCD13", "second", now, {});
    EXPECT_EQ(menu->invite->lb_name->text, "Jo");
    bench.Run(29);
    EXPECT_TRUE(isShown());
    bench.Run(2);
    EXPECT_FALSE(isShown());
    // Its time is fresh, so age is no reason to hide it. It stays hidden because "first" has been
    // shown before.
    menu->invite->NewInvite("Mo", "ABCD12", "first", now + 31, {});
    EXPECT_FALSE(isShown());
}

TEST_F(Menu, AnInvitationIsShownOverOtherPagesToo) {
    MainMenuPage::LeaveMenu([] { return ShopPage::OpenPage(); });
    bench.Run(0.5);
    // No popup may be open yet, so that the one counted below must be the invitation.
    ASSERT_TRUE(engine::FindAll<PopupPage>().empty());
    menu->invite->NewInvite("Mo", "ABCD12", "new", Service::Time::TimeServer::master.UnixTime(), {});
    bench.Run(0.2);
    EXPECT_EQ(engine::FindAll<PopupPage>().size(), 1u);
}

TEST_F(Menu, ShowsWhatThePlayersLevelHasUnlocked) {
    const auto shown = [](std::int32_t level) {
        auto& exp = Owner::User->m_userproperty->GameData.Progression.Exp;
        // Starts from zero each time and adds 10 points until the level is reached, so the result
        // doesn't depend on the call before.
        for (exp = 0; SignedInPlayer::Get().Level() < level; exp += 10) {}
        MainMenuPage::Instant->RefreshInterface();
        std::string names;
        // The names come in the order of this list, each followed by a space, so the expected text
        // ends with one too.
        for (const char* each : {"heroes", "missions", "bag", "shop", "trade", "modes", "team", "rank", "pass"})
            if (engine::FindNode(each)) names += std::string(each) + ' ';
        return names;
    };
    EXPECT_EQ(shown(1), "");
    EXPECT_EQ(shown(10), "heroes missions bag shop trade modes team rank pass ");
    EXPECT_FALSE(menu->bar->btn_Menus.back()->btn_menu->isEnabled) << "the league is still to come";
}

// The points of the last match fly into the pass, from the button for that kind of match.
TEST_F(Menu, PointsFlyIntoThePass) {
    const auto& bar = menu->effendgame->passProgress;
    UtilsMatchMaking::Content match;
    match.endgameRewards.emplace();
    // There are rewards, but no points for the pass in them, so the bar must stay as it is.
    menu->effendgame->StartEffect(match);
    EXPECT_TRUE(bar->IsActive()) << "it was worth nothing";
    match.endgameRewards->ProgressReward.BattlePass = 20;
    menu->effendgame->StartEffect(match);
    // With 20 points the bar is hidden at first. It must be back within 3 seconds, and 2 seconds
    // later the flying pieces must have been removed.
    EXPECT_FALSE(bar->IsActive());
    bench.Run(3);
    EXPECT_TRUE(bar->IsActive());
    bench.Run(2);
    EXPECT_FALSE(engine::FindNode("spark") || engine::FindNode("gain"));
}

// Random presses, except on the ways out of the menu: in the end the menu is shown, once all pages have closed.
TEST_F(Menu, SurvivesFingersThatPressAnything) {
    for (int i = 0; i < 400; ++i) {
        // Collected anew in each round, because a press can open or close pages and the buttons of
        // the last round may be gone. While presses are blocked the list stays empty. Buttons that
        // are covered by another page are pressed all the same.
        std::vector<engine::Button*> buttons;
        for (engine::Button* each : engine::FindAll<engine::Button>())
            if (each->GetNode()->IsActive() && !IsMasked() && !IsOutside(*each->GetNode())) buttons.push_back(each);
        if (!buttons.empty()) buttons[std::size_t(engine::RandomWhole(0, std::int32_t(buttons.size())))]->Click();
        // Every seventh round, from the first on, the shop is opened straight after the press, so
        // that two changes of page overlap.
        if (i % 7 == 0) NavigationBar::OnOpen(MenuType::shop, [] { return ShopPage::OpenPage(); });
        // A pause of less than 0.6 seconds often ends while pages are still changing, so the next
        // press falls into the middle of it.
        bench.Run(engine::RandomReal(0, 0.6f));
    }
    // Closing one page can bring up another, so this is repeated, with time in between for new
    // ones to appear.
    for (int i = 0; i < 20; ++i) {
        bench.Run(2);
        // Goes through a copy, since closing a page can change the list itself. The resource bar
        // is left out, as exactly one of it must remain.
        for (const auto& each : std::vector(Page::Pages))
            if (each && each->isPageActive() && each != ResourcePage::Instant &&
                (each->pageLayer == Page::layer::ContentPage || each->pageLayer == Page::layer::Popup))
                each->onClose();
    }
    // A search that was started by one of the last presses needs about half a minute to give up.
    bench.Run(35);
    // The names of the pages still open, to be shown if the menu isn't.
    std::string open;
    for (const auto& each : Page::Pages)
        if (each && each->isPageActive()) open += each->GetNode()->name + ' ';
    EXPECT_TRUE(IsShown()) << open;
    EXPECT_FALSE(IsMasked());
    // One of each must be left. A second hero, bar or world would mean that some change of page
    // made a new one without removing the old.
    EXPECT_EQ(CountHeroes(), 1u);
    EXPECT_EQ(engine::FindAll<ResourcePage>().size(), 1u);
    EXPECT_EQ(engine::FindAll<MainWorld>().size(), 1u);
}

}  // namespace
