/*
 * Moves the arena's camera by swipes, keys, the wheel and calls from the game, and checks angles,
 * field of view and what ends up on the screen. The fixture loads the real camera rig, marks the
 * arena as ready and waits for the main view to settle. Input goes through the bench as a player's
 * would, and each movement needs simulated time to finish before its result is read. Readiness and
 * the lock on input are shared by the whole program, so the destructor sets them back.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "arena/Arena.h"
#include "arena/ArenaBench.h"
#include "arena/camera/CameraView.h"
#include "engine/Math.h"
#include "foundation/scene/GameObj.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/settings/PlayerConfigs.h"
#include "match/ArenaManager.h"

namespace {

using engine::Vec2;
using engine::Vec3;
using Action = CameraView::ArenaAction;

class ArenaCamera : public testing::Test, protected ArenaBench {
protected:
    ArenaCamera() {
        view = engine::Instantiate(engine::Load<engine::Template>("Prefabs/Arena/CameraRig"))->Get<CameraView>();
        ArenaManager::isReady = true;
        view->Init();
        view->SetView(CameraView::ViewType::main);
        bench.Run(1);
    }
    ~ArenaCamera() override {
        ArenaManager::isReady = false;
        // One test locks the arena's input; this opens it again even if that test ends early.
        view->OnArenaAction(Action::all, true);
    }
    // The run afterwards lets the turn finish, so that the next swipe starts from a resting
    // camera.
    void Swipe(float x, double seconds = 0.1) {  // from the middle of a screen 1280 wide
        bench.Drag(Vec2{640, 400}, Vec2{640 + x, 400}, seconds);
        bench.Run(0.6);
    }
    float Yaw() const { return view->GetNode()->GetLocalEuler().y; }
    float Pitch() const { return view->GetNode()->GetLocalEuler().x; }
    // Angles that differ by whole turns are equal: for 300 and -60 the difference is 360 and its
    // remainder 0.
    static bool IsAngle(float a, float b) { return std::abs(std::remainder(a - b, 360.f)) < 0.1f; }

    CameraView* view;
};

// The corners of all blocks, and the height of a player's name above each.
std::vector<Vec3> PointsOfBoard(int blocks) {
    std::vector<Vec3> points;
    for (int row = -blocks / 2; row <= blocks / 2; ++row)
        for (int column = 0; column < blocks - std::abs(row); ++column) {
            // Centres each row on x = 0: the 7 blocks of row 0 lie at -6 to 6, the 4 of row 3 at
            // -3 to 3, always 2 apart.
            const Vec3 middle{2 * (float(column) - float(blocks - 1 - std::abs(row)) / 2), 0, 1.732f * float(row)};
            points.push_back(middle + Vec3{0, 2.5f, 0});
            for (int corner = 0; corner < 6; ++corner) {
                // The corners are at 30, 90 and so on up to 330 degrees. A hexagon 2 wide has a
                // radius of 2 / 1.732, about 1.15.
                const float angle = float(60 * corner + 30) * engine::pi / 180;
                points.push_back(middle + Vec3{std::cos(angle), 0, std::sin(angle)} * 1.15f);
            }
        }
    return points;
}

TEST_F(ArenaCamera, ShowsTheWholeBoardAboveTheConsole) {
    for (const int blocks : {7, 9, 11, 13})
        for (const auto& [width, height] : {std::pair{1024, 768}, {1280, 720}, {1680, 720}}) {
            bench.SetScreenSize(width, height);
            view->FitBoard(blocks);
            view->SetView(CameraView::ViewType::main);
            bench.Run(1);
            // Collects the smallest and largest position as fractions of the screen, so the same
            // limits hold for each size.
            Vec2 low{1, 1}, high;
            for (const Vec3 point : PointsOfBoard(blocks)) {
                const Vec3 seen = view->CameraActing()->ToScreen(point);
                low = {std::min(low.x, seen.x / float(width)), std::min(low.y, seen.y / float(height))};
                high = {std::max(high.x, seen.x / float(width)), std::max(high.y, seen.y / float(height))};
            }
            SCOPED_TRACE(std::to_string(blocks) + " blocks on " + std::to_string(width) + 'x' + std::to_string(height));
            EXPECT_GT(low.x, 0);
            EXPECT_LT(high.x, 1);
            // Heights count from the lower edge; the lowest fifth of the screen is kept free for
            // the console.
            EXPECT_GT(low.y, 0.2f);
            EXPECT_LT(high.y, 1);
        }
}

TEST_F(ArenaCamera, SwipesTurnItBySixtyDegreesAllTheWayRound) {
    for (int i = 1; i <= 6; ++i) {
        Swipe(300);
        EXPECT_TRUE(IsAngle(Yaw(), 60.f * float(i))) << i << ": " << Yaw();
    }
    // Starts from a full turn, which equals 0, and goes one swipe past the whole circle, so the
    // step across 0 is covered in this direction too.
    for (int i = 1; i <= 7; ++i) {
        Swipe(-300);
        EXPECT_TRUE(IsAngle(Yaw(), -60.f * float(i))) << i << ": " << Yaw();
    }
    const float before = Yaw();
    Swipe(100);                                      // too short
    Swipe(300, 0.5);                                 // too slow
    bench.Drag(Vec2{640, 30}, Vec2{1000, 30}, 0.1);  // over the console
    view->OnArenaAction(Action::all, false);         // a page is open
    Swipe(300);
    EXPECT_TRUE(GameSetting::setting().isIgnoreClickArena);
    EXPECT_TRUE(IsAngle(Yaw(), before));
    view->OnArenaAction(Action::all, true);
    // The key turns the view by the same 60 degrees and shows that the camera obeys again after
    // the lock.
    bench.PressKey(engine::Key::right);
    bench.Run(0.6);
    EXPECT_TRUE(IsAngle(Yaw(), before + 60));
}

TEST_F(ArenaCamera, SignsOnABlockAreReadFromEverySide) {
    // The block is created once, with the lambda, so both signs hang on the same one and can be
    // compared.
    const auto put = [block = engine::CreateNode("block")](const char* sign) {
        return Service::GameObj::Created(engine::Load<engine::Template>(sign)->GetRoot(), block)->FindBelow("unchange-sign");
    };
    const engine::Node *eye = put("Prefabs/Arena/Eye"), *warning = put("Prefabs/Arena/Warning");
    for (int i = 1; i <= 6; ++i) {
        Swipe(300);
        const auto heightOf = [this](const engine::Node* sign) { return view->CameraActing()->ToScreen(sign->GetPosition()).y; };
        // On each of the six sides the eye has to be more than 5 pixels above the warning, or they
        // would cover each other.
        EXPECT_GT(heightOf(eye), heightOf(warning) + 5) << i;
    }
}

TEST_F(ArenaCamera, FollowsAFingerFreelyWithinItsLimits) {
    view->SettingSpinRotateType(1);
    const auto drag = [&](Vec2 way) {
        bench.Press(Vec2{640, 400});
        // Goes the way in 30 small steps, as in this mode the view follows the finger while it
        // moves.
        for (int i = 1; i <= 30; ++i) bench.Point(Vec2{640, 400} + way * (float(i) / 30));
        bench.Release();
    };
    drag({0, 300});
    // The pitch stops at 0. A value slightly below it could be read as almost 360 and throw the
    // view to the other limit.
    EXPECT_NEAR(Pitch(), 0, 0.01f) << "a little below 0 is no full turn";
    drag({0, -300});
    EXPECT_NEAR(Pitch(), 25, 0.01f);
    const float yaw = Yaw();
    // Of this way 300 is sideways and 200 upwards. The larger part decides, so the pitch stays at
    // 25, though an upward drag alone would lower it.
    drag({300, 200});
    EXPECT_NEAR(Pitch(), 25, 0.01f) << "the finger went sideways first";
    EXPECT_FALSE(IsAngle(Yaw(), yaw));
}

TEST_F(ArenaCamera, ZoomsWithinTheView) {
    const auto fieldOfView = [&] { return view->CameraActing()->fieldOfView; };
    for (int i = 0; i < 60; ++i) {
        engine::PushInput({.kind = engine::InputEvent::Kind::wheel, .amount = 1});
        bench.Frame();
    }
    bench.Run(2);
    // Sixty notches would go far beyond the limit; the field of view stops at 12.
    EXPECT_NEAR(fieldOfView(), 12, 0.1f);
    view->SetViewTop(4);
    bench.Run(3);
    EXPECT_NEAR(fieldOfView(), 40, 0.1f);
    engine::PushInput({.kind = engine::InputEvent::Kind::wheel, .amount = -1});
    bench.Run(1);
    EXPECT_NEAR(fieldOfView(), 40, 0.1f) << "here the player has no say";
}

TEST_F(ArenaCamera, GoesToTheHeroAndBack) {
    engine::Node* block = Put("block", {4, 0, 3.464f});
    view->GotoIdle(block);
    bench.Run(1);
    EXPECT_EQ(view->GetNode()->GetLocalPosition(), block->GetLocalPosition());
    EXPECT_EQ(view->ViewIndex, CameraView::ViewType::idle);
    view->StopIdle();
    // The hero's new position must not pull the view along once it has left the idle one; it goes
    // back to the middle of the board.
    view->OnMainCharacterChangePosition(block);
    bench.Run(1);
    EXPECT_EQ(view->GetNode()->GetLocalPosition(), Vec3());
    EXPECT_EQ(view->ViewIndex, CameraView::ViewType::main);
}

TEST_F(ArenaCamera, ShakesAsStronglyAsThePlayerLikesAndComesToRest) {
    engine::Node* shaken = view->SheckCamera->GetNode();
    // Each setting is paired with the largest offset it allows; 2 turns the shaking off.
    for (const auto& [setting, most] : {std::pair{0, 0.05f}, {1, 0.025f}, {2, 0.f}}) {
        PlayerConfigs::SetValue("shack-volume", setting);
        Arena::SheckCamera();
        float reach = 0;
        for (int i = 0; i < 12; ++i) {
            // The second shake begins in the middle of the first. The two must not add up, and the
            // displaced camera must not be taken for its place of rest.
            if (i == 6) Arena::SheckCamera();  // another impact on top of it
            bench.Frame();
            reach = std::max(reach, std::abs(shaken->GetLocalPosition().x));
        }
        EXPECT_LE(reach, most);
        // The limit alone would also hold for a camera that never moves, so this asks for movement
        // where it is allowed.
        EXPECT_EQ(reach > 0, most > 0);
        bench.Run(0.4);
        EXPECT_EQ(shaken->GetLocalPosition(), Vec3());
        EXPECT_EQ(shaken->GetLocalRotation(), engine::Quat());
    }
}

}  // namespace
