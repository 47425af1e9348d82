/*
 * Checks how claimed rewards are asked for and shown. Claims::Take gets the page that asks, then a
 * ready answer or a request function that receives an Answer to call at once or later, and a
 * continuation. Note is that continuation and writes the outcome into the story, while Shown tells
 * what covers the page. Both texts together show that the curtain goes up for a late answer and
 * that the page hears of it once.
 */
#include "screens/shared/Claims.h"

#include "player/record/UserProperty.h"
#include "screens/StartScreens.h"
#include "screens/shared/bar/ResourcePage.h"
#include "ui/TestScreen.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/PopupPage.h"

namespace {

using GameReward::RewardData;
using enum GameResource::ResourceType;

struct Claiming : TestScreen {
    Claiming() {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");  // the clips of the curtain
        page = Page::Open("pages/PopupInformationPages");
    }
    Claims::Answer Note() {
        return [this](const Claims::Given& given) { story += given ? "given " : "refused "; };
    }
    // What covers the page now.
    std::string Shown() {
        bench.Run(1);
        std::string shown = LoadingPage::Inner().IsActive() ? "curtain " : "";
        // Names the popups in the order of Page::Pages and leaves out the claiming page, which may
        // be a popup too. The second run beforehand gives the curtain and popups time to appear.
        for (const auto& each : Page::Pages)
            if (const auto* popup = dynamic_cast<PopupPage*>(each.Get()); popup && each != page) shown += core::NameOf(popup->Type);
        return shown;
    }
    engine::Ref<Page> page;
};

TEST_F(Claiming, TheCurtainLiftsWhateverTheAnswer) {
    // An empty Given is a refusal. Two rewards bring the Reward popup, while a refusal and a
    // single reward both end in a Notification.
    for (const Claims::Given& given : {Claims::Given(), Claims::Given({{Coin, 5}, {Gem, 5}}), Claims::Given({RewardData(Coin, 5)})}) {
        Claims::Answer answer;
        Claims::Take(*page, [&](const Claims::Answer& later) { answer = later; }, Note());
        EXPECT_EQ(Shown(), "curtain ");
        answer(given);
        answer(given);  // a repeated answer counts once
        EXPECT_EQ(Story(), given ? "given " : "refused ");
        EXPECT_EQ(Shown(), given && given->size() > 1 ? "Reward" : "Notification");
        // Walks a copy, as closing a page changes Page::Pages. The popups must go before the next
        // round, or their names would turn up in its first Shown.
        for (const auto& each : std::vector(Page::Pages))
            if (dynamic_cast<PopupPage*>(each.Get()) && each != page) each->onClose();
        bench.Run(1);
    }
}

TEST_F(Claiming, ImmediateAnswersNeedNoCurtainAndClosedPagesAreNotCalledBack) {
    // This request answers inside the call, so Take is done before the next line and no curtain is
    // left to see.
    Claims::Take(*page, [](const Claims::Answer& answer) { answer(RewardData::List{{Coin, 5}}); }, Note());
    Claims::Take(*page, Claims::Given(), Note());
    EXPECT_EQ(Story(), "given refused ");
    EXPECT_EQ(Shown(), "Notification");

    Claims::Answer answer;
    Claims::Take(*page, [&](const Claims::Answer& later) { answer = later; }, Note());
    page->onClose();
    // The page is closed while its answer is still due. Five seconds also outlast the earlier
    // notification, so the curtain stands alone until the answer comes.
    bench.Run(5);
    EXPECT_EQ(Shown(), "curtain ");
    answer(RewardData::List{{Coin, 5}});
    EXPECT_EQ(Shown(), "Notification");
    // The player still gets the notification, but the continuation belonged to the closed page and
    // is dropped.
    EXPECT_EQ(Story(), "");
}

// With the game's own tables and its bar.
TEST_F(Claiming, TheBarShowsTheRewards) {
    StartScreens();
    User::UserData::Make(std::make_shared<User::UserProperty>(User::UserProperty::Fresh("mo")), true);
    ResourcePage::OpenPage(Page::layer::MainMenu, {Coin, Gem});
    bench.Run(1);
    Claims::Take(*page, RewardData::AddRewardsToLocal({{Coin, 1234}, {Exp, 60}}, GameReward::GetMethod::Mission_Reward));
    bench.Run(1);
    // Coin was asked for first, so the first ResourceObj below the grid is the coin counter.
    EXPECT_EQ(ResourcePage::Instant->grid->GetNode()->GetBelow<ResourceObj>()->amount->text, "1,234");
    EXPECT_TRUE(ResourcePage::Instant->profile->t_bgLevelUp->IsActive());
    User::UserData::Clear();
}

}  // namespace
