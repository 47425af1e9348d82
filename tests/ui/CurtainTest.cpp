/*
 * Closes and opens the curtains that hide the screen and checks when their callbacks run, how far
 * they reach and what survives a change of scene. The fixture makes the page, hooks the shared
 * players and lets each callback write a word into the story. Reading the story empties it, so an
 * expected string holds only what ran since the last look, in its order.
 */
#include "ProjectPaths.h"
#include "TestScreen.h"
#include "engine/Scene.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using engine::Ref;
using Option = LoadingPage::Option;

struct Curtains : TestScreen {
    Curtains() {
        LoadingPage::players = {[this](LoadingPage&) { story += "cards "; }, [this] { story += "nocards "; }};
    }
    // The players are static and their lambdas hold this fixture, so they must go before it does.
    ~Curtains() override { LoadingPage::players = {}; }
    LoadingPage::callback Note(std::string what) {
        return [this, what] { story += what + ' '; };
    }
    std::string After(double seconds) {
        bench.Run(seconds);
        return Story();
    }
    static LoadingPage& Open() {
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");  // the clips
        return LoadingPage::Outer();
    }
    // A member initialiser runs before the constructor's body, so the clips are found when the
    // page is made and the players are hooked after that.
    LoadingPage& page = Open();
};

TEST_F(Curtains, WhatComesNextRunsBehindTheClosedCurtain) {
    page.OnCloseScreen(Note("next"), {Option::Loading, Option::Player});
    EXPECT_TRUE(page.IsActive());
    EXPECT_EQ(After(0.2), "");
    EXPECT_FALSE(page.t_Loading->IsActive());
    EXPECT_EQ(After(0.3), "next cards ");
    EXPECT_TRUE(page.t_Loading->IsActive());

    // A closed curtain calls back within the call itself; no time is run before the story is read.
    page.OnCloseScreen(Note("again"));
    EXPECT_EQ(Story(), "again ") << "it covers already";

    page.OnOpenScreen(false, Note("open"));
    EXPECT_EQ(After(0.2), "nocards ");
    EXPECT_FALSE(page.t_mask->IsActive());
    EXPECT_EQ(After(0.4), "open ");
    page.OnOpenScreen(false, Note("stillopen"));
    EXPECT_EQ(Story(), "nocards stillopen ");
}

TEST_F(Curtains, OneThatReopensHalfwayStillCallsBack) {
    page.OnCloseScreen(Note("closed"), {Option::Player});
    bench.Run(0.1);
    page.OnOpenScreen(false, Note("opened"));
    EXPECT_EQ(After(0.6), "nocards closed opened ") << "nothing is put on a curtain that is open";
    EXPECT_FALSE(page.IsActive());
}

TEST_F(Curtains, EachOfThemCoversAllOfTheScreen) {
    for (LoadingPage* curtain : {&page, &LoadingPage::Inner(), &LoadingPage::Black()}) {
        curtain->OnCloseScreen(Note("covered"));
        EXPECT_EQ(After(0.6), "covered ");
    }
    const auto edge = [&](const char* wing, engine::Side side) {
        return root->ToLocal(page.GetNode()->FindBelow(wing)->Get<engine::Widget>()->GetPoint(side)).x;
    };
    // Edges are measured in the root's space: the wings reach past 1260 on either side and meet or
    // overlap in the middle.
    EXPECT_LT(edge("leftWing", engine::Side::Left), -1260);
    EXPECT_GE(edge("leftWing", engine::Side::Right), edge("rightWing", engine::Side::Left));
    EXPECT_GT(edge("rightWing", engine::Side::Right), 1260);
    EXPECT_EQ(LoadingPage::Inner().GetNode()->FindBelow("veil")->Get<engine::Panel>()->alpha, 1);
    EXPECT_EQ(LoadingPage::Black().GetNode()->GetLayer(), root->GetLayer()) << "the camera of the interface draws it";
}

TEST_F(Curtains, TheyOutliveTheSceneUntilTheyAreClosed) {
    engine::AddScene("next", [] { engine::CreateNode("interface")->Add<engine::Root>(); });
    const Ref<LoadingPage> main = &page, black = &LoadingPage::Black(), inner = &LoadingPage::Inner();
    page.OnCloseScreen(Note("covered"));
    // The scene changes while the curtain is still closing, and its callback must arrive all the
    // same.
    engine::LoadScene("next");
    EXPECT_EQ(After(0.6), "covered ");
    // A Ref turns false once its object is destroyed: Clear takes the outer and inner curtains and
    // leaves the black one.
    LoadingPage::Clear();
    EXPECT_FALSE(main || inner);
    EXPECT_TRUE(black);

    LoadingPage::Outer().OnOpenScreen(true, Note("done"));
    EXPECT_EQ(Story(), "nocards done ");
    EXPECT_FALSE(LoadingPage::IsCovering());
}

TEST_F(Curtains, AlertsCanBeAnsweredOverThem) {
    page.OnCloseScreen({});
    LoadingPage::Inner().OnCloseScreen({});
    LoadingPage::Black().OnCloseScreen({});
    bench.Run(0.6);
    SystemAlertPopup::GetOrOpen()->OnOpen("Oh no", "The arena is gone", Note("left"));
    bench.Run(0.3);
    bench.Tap("btn1");
    bench.Frame();
    EXPECT_EQ(Story(), "left ");
    EXPECT_THAT(bench.TakeLog(), testing::Not(testing::HasSubstr("HAVE PAGES IN LAYER")));
}

}  // namespace
