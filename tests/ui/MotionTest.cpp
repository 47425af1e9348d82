// What happens when a node is shown, things that move along a path, and screens of other shapes.
#include "TestScreen.h"
#include "engine/draw/Window.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Widget.h"
#include "ui/motion/AwakeAction.h"
#include "ui/motion/SplineWalker.h"

namespace {

using namespace engine;

// Showing the owner again starts the 1 s wait anew. The hint is checked 0.7 s after the second
// showing, which is 1.4 s after the first, and again at 1.1 s.
TEST_F(TestScreen, AHintComesAWhileAfterItsOwnerWasShownLast) {
    Node* owner = Make(R"(
        <Node name="owner"><AwakeAction><Run runAction="enable" tran="hint" waiting="1"/></AwakeAction>
          <Node name="hint" active="false"/></Node>)");
    const Node* hint = owner->GetChild(0);
    bench.Run(0.7);
    owner->SetActive(false);
    owner->SetActive(true);
    bench.Run(0.7);
    EXPECT_FALSE(hint->IsActive());
    bench.Run(0.4);
    EXPECT_TRUE(hint->IsActive());
}

TEST_F(TestScreen, TweensPlayAnewWheneverTheyAreShown) {
    Node* card = Make(R"(
        <Widget name="card" size="100 100"><TweenPosition from="0 0 0" to="100 0 0" duration="0.5"/>
          <AwakeREUItween isReAllTween="true" isForceToBegin="true"/></Widget>)");
    for (int i = 0; i < 2; ++i) {
        // Longer than the tween's 0.5 s, so the card stands exactly at its end. The second round
        // checks the run that showing it again has begun.
        bench.Run(0.7);
        EXPECT_EQ(card->GetLocalPosition().x, 100);
        card->SetActive(false);
        card->SetActive(true);
        EXPECT_EQ(card->GetLocalPosition().x, 0) << "its first state shows at once";
    }
}

TEST_F(TestScreen, ASettlingNodeIsShownAfterItsTimeAndStays) {
    Node* page = Make(R"(<Node name="page"><RefreshSceneNode Duration="0.5" target="cloth"/><Node name="cloth"/></Node>)");
    // Make has already run a frame, and the target is hidden by then although its template doesn't
    // say so.
    EXPECT_FALSE(page->GetChild(0)->IsActive());
    bench.Run(0.6);
    EXPECT_TRUE(page->GetChild(0)->IsActive());
}

TEST_F(TestScreen, WalkersStopGoRoundOrTurnAtTheEndOfTheirPath) {
    using enum SplineWalker::SplineWalkerMode;
    // Each walk starts at 0.9, and 0.6 s of a 2 s path is 0.3 of it, so the first step aims at
    // 1.2: Once stops at 1, Loop goes on from 0.2, PingPong turns back to 0.8. The second step
    // leads to 1, 0.5 and 0.5.
    const struct {
        SplineWalker::SplineWalkerMode mode;
        float after, later;
    } walks[] = {{Once, 1, 1}, {Loop, 0.2f, 0.5f}, {PingPong, 0.8f, 0.5f}};
    for (const auto& [mode, after, later] : walks) {
        Node* way = Make(R"(
            <Node name="way"><SplineWalker locator="bee" spline="0 0 0, 10 0 0, 20 0 0, 30 0 0" duration="2"/><Node name="bee"/></Node>)");
        auto* walker = way->Get<SplineWalker>();
        walker->mode = mode;
        walker->ResetAnimation();
        walker->SetProgress(0.9f);
        // One long frame, so that a single step has to cross the end of the path.
        bench.Frame(0.6);
        EXPECT_NEAR(walker->progress(), after, 0.001) << core::NameOf(mode);
        EXPECT_NEAR(walker->locator->GetLocalPosition().x, 30 * after, 0.01);
        bench.Frame(0.6);
        EXPECT_NEAR(walker->progress(), later, 0.001) << core::NameOf(mode);
    }
    // Two cubic curves that share the point 4 0 0. Progress 0.25 is the middle of the first, with
    // y = (3*4 + 3*4) / 8 = 3; 0.5 is the shared point, where the path runs straight down with a
    // direction of length 1.
    const BezierPath bow("0 0 0, 0 4 0, 4 4 0, 4 0 0, 4 -4 0, 8 -4 0, 8 0 0");
    EXPECT_NEAR(bow.At(0.25f).y, 3, 0.001);
    EXPECT_NEAR(bow.At(0.5f).x, 4, 0.001);
    EXPECT_NEAR(bow.DirectionAt(0.5f).y, -1, 0.001);
}

TEST_F(TestScreen, OnlyTheWidestPhonesPadTheSidesAndOnlyOnce) {
    const struct { int width; const char* around; const char* side; float padding;
    } cases[] = {{1280, "Center", "Left", 0},
                 {1560, "Center", "Left", 120},
                 {1560, "Center", "Right", -120},
                 {1560, "Left", "Left", 0},
                 {1560, "Center", "Top", 0}};
    for (const auto& c : cases) {
        bench.SetScreenSize(c.width, 720);
        const auto place = [&](const std::string& padding) {
            Node* box = Make("<Node name='box'><Anchor side='" + std::string(c.around) + "'/><Node name='mark'><Anchor side='" + c.side +
                             "'/>" + padding + "</Node></Node>");
            bench.Run(0.2);
            return box->GetChild(0)->GetLocalPosition().x;
        };
        // Measured without padding first, so the difference holds the padding alone, whatever the
        // anchors add.
        const float usual = place("");
        EXPECT_NEAR(place("<ScreenPadding/>") - usual, c.padding, 0.01) << c.width << ' ' << c.around << ' ' << c.side;
    }
    const auto* tray = Make("<Widget name='tray' size='100 100' left='0 40' right='1 -40'><ScreenPadding/></Widget>")->Get<Widget>();
    bench.Run(0.2);
    // The screen still has the 1560 by 720 of the last case, which is 2340 units wide at a height
    // of 1080. Each side loses 40 by the anchor and 120 by the padding, so 2020 remain.
    EXPECT_EQ(tray->GetWidth(), 1560 * 1080 / 720 - 2 * (40 + 120));  // a tray gets narrower
}

}  // namespace
