/*
 * Checks the bar of currencies, player level and page title that lies over many screens. There is
 * one bar, reached through Instant; OpenPage creates it or restyles the one that is there, and
 * UpdateResourcePage reads the player's record again. Pages that bring a title and a way back are
 * stacked, and the bar follows the topmost one still open. Gains of experience run on over time,
 * so the tests must let it pass before they look.
 */
#include "screens/shared/bar/ResourcePage.h"

#include "engine/Random.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/ProgressData.h"
#include "player/views/Progression.h"
#include "screens/flow/FlowParts.h"
#include "screens/hud/end/LevelUpPage.h"
#include "shared/SharedScreen.h"

namespace {

using Style = ResourcePage::Style;
using layer = Page::layer;
using enum GameResource::ResourceType;

struct Bar : SharedScreen {
    Bar() {
        FlowParts::Get().screens.OpenSettings = [this](SettingTools::SettingMode mode) { story += core::NameOf(mode); };
        page = engine::ReadTemplate("page", R"(<Page name="SomePage"><Panel/></Page>)");
    }
    // Allows many pages from the same template at once, which the test of stacked pages needs.
    Page& Open() { return *Page::Open(page->GetRoot(), Page::OpenAmount::many); }
    std::unique_ptr<engine::Template> page;

    static std::size_t Count() {
        return std::size_t(std::ranges::count_if(Page::Pages, [](const auto& p) { return dynamic_cast<ResourcePage*>(p.Get()); }));
    }
    // "coin 12,550", from left to right.
    static std::string Counters() {
        std::string shown;
        for (const engine::Node* each : ResourcePage::Instant->grid->GetArranged())
            shown += std::string(GameResource::GetResourceCurrency(each->Get<ResourceObj>()->m_type())) + ' ' +
                     each->Get<ResourceObj>()->amount->text + ' ';
        return shown;
    }
};

// These three calls come from code that can't know whether there is a bar, so they must do nothing
// without one.
TEST_F(Bar, IsNotOpenedByRefreshingOrHidingIt) {
    ResourcePage::UpdateResourcePage();
    ResourcePage::ShowResource();
    ResourcePage::HideResource();
    EXPECT_FALSE(ResourcePage::IsReady());
}

TEST_F(Bar, ShowsWhatItIsAskedForAsTheRecordHasIt) {
    Owner::Tools()->Resources->UpdateResource(Coin, 1'234'567'890);
    ResourcePage* bar = ResourcePage::OpenPage(Open(), "Shop", {}, layer::ContentPage, Style::OnlyResourse, {Coin, Gem});
    EXPECT_EQ(Counters(), "coin 1,234,567,890 gem 380 ");
    // Listeners are called when the bar refreshes. The story holds "chest" once, for the one
    // UpdateResourcePage.
    bar->onUpdateResource.Add("chest", Note("chest"));
    Owner::Tools()->Resources->UpdateResource(Coin, 5);
    ResourcePage::UpdateResourcePage();
    EXPECT_EQ(Counters(), "coin 5 gem 380 ");
    EXPECT_EQ(Story(), "chest ");
    // This form names no page, so it changes the currencies and leaves the title as it was. The
    // same bar object is kept, and the pointer stays good.
    ResourcePage::OpenPage(layer::ContentPage, {Jigsaw});
    EXPECT_EQ(Counters(), "jigsaw 27 ");
    EXPECT_EQ(bar->headerZone.ui_textHeader->text, "Shop");
}

TEST_F(Bar, LeadsToTheShopOnceThatIsOpen) {
    const std::int32_t opens = FeatureUnlocking::LvUnlockFeature(FeatureDefine::market);
    // Tries the level just below the unlocking one and then that level itself, so a limit that is
    // off by one fails in one of the two rounds.
    for (const std::int32_t level : {opens - 1, opens}) {
        Owner::Tools()->Progression->SetUserExp(PlayerProgressData::GetByLv(level)->Exp);
        const ResourcePage* bar = ResourcePage::OpenPage(layer::MainMenu, Style::FullMainMenu, {Coin});
        EXPECT_EQ(bar->grid->GetArranged().front()->Get<ResourceObj>()->btn->GetNode()->IsActive(), level == opens) << level;
    }
}

// Does something random to the bar, then opens it with a random style and list. Whatever state was
// left, such as a fade, a title or a running gain, the result must depend on the last OpenPage
// alone.
TEST_F(Bar, FollowsItsStyleWhateverHappenedBefore) {
    const std::vector<ResourcePage::Currencies> lists{{}, {Coin}, {Coin, Gem}, {Gem, Coin}, {Jigsaw, LeafPoint, Coin}};
    ResourcePage::OpenPage(layer::MainMenu, Style::FullMainMenu, {Coin, Gem});
    for (int i = 0; i < 1000; ++i) {
        // Fetched anew in each round, as the steps below can close the bar.
        ResourcePage* bar = ResourcePage::Instant.Get();
        switch (engine::RandomWhole(0, 9)) {
            case 0: ResourcePage::HideResource(); break;
            case 1: ResourcePage::ShowResource(); break;
            case 2: ResourcePage::UpdateResourcePage(); break;
            case 3: bar->OnHeader(Open(), "title", Note("back")); break;
            case 4: bar->OnBack(); break;
            case 5:
                // The total after the gain comes first and then the gain: 400 + 300 = 700. The
                // last argument is worked out from the value before the gain.
                bar->UpdatePlayerEXP(700, 300, ProgressSystem::LevelData::UpdateExp(400, 300, ProgressSystem::ProgressType::player));
                break;
            case 6: bar->onClose(); break;
            default: bench.Run(0.3, 0.1);
        }
        const auto style = Style(engine::RandomWhole(0, 4));
        // RandomWhole leaves out its upper bound, so 5 gives the indexes 0 to 4 of the five lists.
        // A new list needs a higher bound here.
        const auto& list = lists[std::size_t(engine::RandomWhole(0, 5))];
        bar = ResourcePage::OpenPage(engine::RandomWhole(0, 2) ? layer::MainMenu : layer::Popup, style, list);
        ASSERT_EQ(Count(), 1u);
        ASSERT_TRUE(bar->isOpen());
        // Hiding fades the bar, and opening must make it opaque at once, even in the middle of
        // that.
        ASSERT_EQ(bar->widget->GetAlpha(), 1);
        ASSERT_EQ(bar->grid->GetArranged().size(), list.size());
        ASSERT_EQ(bar->subMenu.grid_submenu->GetNode()->IsActive(), style == Style::FullMainMenu);
        ASSERT_EQ(bar->settings->IsActive(), style != Style::OnlyResourse);
        // Checked in one direction only, because a gain that is still running shows the profile in
        // other styles too.
        if (style == Style::FullMainMenu || style == Style::WaittingRoom) {
            ASSERT_TRUE(bar->profile->GetNode()->IsActive());
        }
        if (style != Style::OnlyResourse) {
            ASSERT_FALSE(bar->headerZone.trans->IsActive());
        }
    }
    bench.Run(10);  // until all gains were shown
    ResourcePage::OpenPage(layer::ContentPage, {Coin});
    EXPECT_FALSE(ResourcePage::Instant->profile->GetNode()->IsActive());
}

TEST_F(Bar, APageThatClosesLeavesItToTheOneBelow) {
    // Opens a page whose way back closes it, and returns a Ref that becomes empty when the page is
    // gone. The lambda refers to the page itself and not to a local copy, so it stays valid as
    // long as the page is open.
    const auto show = [this](const std::string& title, layer layer, const ResourcePage::Currencies& currencies) {
        Page& page = Open();
        ResourcePage::OpenPage(page, title, [&page] { page.onClose(); }, layer, Style::OnlyResourse, currencies);
        return engine::Ref<Page>(&page);
    };
    const auto first = show("First", layer::Popup, {Coin}), between = show("Between", layer::ContentPage, {Gem});
    const auto last = show("Last", layer::ContentPage, {Jigsaw});
    ResourcePage& bar = *ResourcePage::Instant;
    // The page in the middle goes while another lies over it. The title must stay, and the way
    // back must later skip the closed page and lead from Last to First.
    between->onClose();
    bench.Run(0.1);
    EXPECT_EQ(bar.headerZone.ui_textHeader->text, "Last");
    bar.OnBack();
    bench.Run(0.1);
    EXPECT_TRUE(first && !last);
    EXPECT_EQ(bar.headerZone.ui_textHeader->text, "First");
    EXPECT_THAT(Counters(), testing::StartsWith("coin "));
    EXPECT_EQ(bar.pageLayer, layer::Popup) << "it lies over that page";
    bar.OnBack();
    bench.Run(0.1);
    // With no page left there is no title to show, so that part of the bar goes too.
    EXPECT_FALSE(first || bar.headerZone.trans->IsActive());
}

TEST_F(Bar, ExperienceFillsTheLevelAndIsHiddenAgain) {
    ResourcePage* bar = ResourcePage::OpenPage(layer::ContentPage, {Coin});
    using Level = ProgressSystem::LevelData;
    const std::int32_t from = PlayerProgressData::GetByLv(4)->Exp, to = PlayerProgressData::GetByLv(5)->Exp;
    // If level 4 ran from 400 to 800, before would be 800 - 100 = 700 and gain 200, which ends at
    // 900. The gain thus crosses exactly one level, provided that level 5 is longer than a quarter
    // of level 4.
    const std::int32_t before = to - (to - from) / 4, gain = (to - from) / 2;  // three quarters of level 4, and some of level 5
    bar->UpdatePlayerEXP(before + gain, gain, Level::UpdateExp(before, gain, ProgressSystem::ProgressType::player));
    EXPECT_TRUE(bar->profile->GetNode()->IsActive()) << "beside what is hidden";
    // The bar starts from the value before the gain, three quarters, and not from the new total.
    EXPECT_NEAR(bar->profile->ui_imgExpProgress->GetValue(), 0.75, 0.02);
    ASSERT_TRUE(bench.RunUntil([] { return bool(LevelUpPage::Instant); }, 2.5));
    bench.Frame();
    EXPECT_EQ(LevelUpPage::Instant->label_header->text, "5");
    EXPECT_EQ(bar->profile->ui_textLv->text, "4") << "until the player has seen it";
    // The level page leaves by itself, and only then does the profile take on the new level.
    bench.RunUntil([] { return !LevelUpPage::Instant; }, 5);
    EXPECT_EQ(bar->profile->ui_textLv->text, "5");
    // The profile was brought out for the gain alone, so it is hidden again when that has been
    // shown.
    EXPECT_TRUE(bench.RunUntil([&] { return !bar->profile->GetNode()->IsActive(); }, 5));
}

TEST_F(Bar, WorksWithNobodySignedIn) {
    User::UserData::Clear();
    ResourcePage* bar = ResourcePage::OpenPage(layer::MainMenu, Style::FullMainMenu, {Coin});
    ResourcePage::UpdateResourcePage();
    // A gain without a player must not bring out the profile, which has no level to show.
    bar->UpdatePlayerEXP(500, 100, ProgressSystem::LevelData::UpdateExp(400, 100, ProgressSystem::ProgressType::player));
    EXPECT_FALSE(bar->profile->GetNode()->IsActive());
    EXPECT_EQ(Counters(), "coin 0 ");
}

TEST_F(Bar, GiftsAreNewsUntilTheLastOneIsTaken) {
    Owner::User->m_userproperty->Profile.CreateAt = Service::Time::TimeServer::master.UnixTime();  // there is time for all limited gifts
    ResourcePage* bar = ResourcePage::OpenPage(layer::MainMenu, Style::FullMainMenu, {Coin});
    const std::int32_t level = Owner::User->Progression->Lv().Level;
    for (std::int32_t lv = 2; lv <= level; ++lv) {
        // Looked at before each claim, so the sign has to last while even one level is untaken.
        // Each level has two gifts, and both must be claimed before it counts as done.
        EXPECT_TRUE(bar->profile->t_notifProgressReward->IsActive()) << lv;
        Owner::Tools()->Progression->ClaimLevelReward(lv);
        Owner::Tools()->Progression->ClaimLevelMissionReward(lv);
        ResourcePage::UpdateResourcePage();
    }
    EXPECT_FALSE(bar->profile->t_notifProgressReward->IsActive());
}

TEST_F(Bar, OnlyMachinesWithABatteryShowOne) {
    const auto& signs = *ResourcePage::OpenPage(layer::ContentPage, {Coin})->signs->Get<BatteryAndWifi>();
    // A negative level means that the device has no battery. Zero is an empty battery, which is
    // still shown.
    for (const float level : {-1.f, 0.f, 0.1f, 1.f}) {
        bench.GetDevice().battery = [level] { return engine::Battery{.level = level}; };
        // The signs don't notice a new level at once, so a little over a second passes before the
        // check.
        bench.Run(1.1);
        EXPECT_EQ(signs.battery->IsActive(), level >= 0);
        if (level >= 0) {
            EXPECT_EQ(signs.imgBattery->fill, level);
        }
    }
}

TEST_F(Bar, ABoosterDrainsAndGoes) {
    Owner::Tools()->Booster->AddBooster(*ItemBag::ItemBagData::GetItemBagData("booster_coin"));
    ResourcePage* bar = ResourcePage::OpenPage(layer::MainMenu, Style::FullMainMenu, {Coin});
    const auto& grid = *bar->profile->booster->grid;
    ASSERT_EQ(grid.GetArranged().size(), 1u);
    const engine::Ref<BoosterBarObj> entry = grid.GetArranged()[0]->Get<BoosterBarObj>();
    const std::int32_t lasts = Owner::Tools()->Booster->GetUsingBoosters()[0].BoosterData().duration;
    // Half the booster's time, in steps of 30 seconds. For one of 1800 seconds this runs 900, and
    // the second run 960, which ends 60 seconds past its time.
    bench.Run(lasts / 2, 30);
    EXPECT_NEAR(entry->img_time->fill, 0.5, 0.1);
    bench.Run(lasts / 2 + 60, 30);
    // The Ref is empty because the entry itself was removed, not merely hidden.
    EXPECT_FALSE(entry);
}

}  // namespace
