/*
 * Checks the world behind the menus: its camera moves between views and calls back on arrival, and
 * a blurred picture can stand in for it. Each move starts at once but reports later, so the tests
 * let time pass with After and read which callbacks have written to the story by then. The forced
 * move is the exception and reports within the call.
 */
#include "screens/shared/world/MainWorld.h"

#include "ProjectPaths.h"
#include "arena/StartArena.h"
#include "screens/StartScreens.h"
#include "ui/TestScreen.h"

namespace {

struct World : TestScreen {
    MainWorld* world;

    World() {
        StartArena();
        StartScreens();
        engine::AddAssetFolder(PROJECT_FOLDER "/build/content");
        world = MainWorld::Open();
    }
    std::function<void()> Tell(const std::string& what) {
        return [this, what] { story += what + ' '; };
    }
    std::string After(double seconds) {
        bench.Run(seconds);
        return Story();
    }
};

TEST_F(World, ReportsWhenAViewIsReached) {
    world->OnStartWorld(Tell("lost"));
    // Asking for the same view again replaces the callback that was waiting, so "lost" is not
    // reported.
    world->OnStartWorld(Tell("started"));
    EXPECT_EQ(Story(), "");
    EXPECT_EQ(After(1.2), "started ");
    world->OnWaittingRoom(Tell("room"));
    // After 0.3 seconds the camera is still on its way. This would fail if the callback came at
    // the start of the move.
    EXPECT_EQ(After(0.3), "");
    EXPECT_EQ(After(1), "room ");
    world->OnMainMenu(Tell("menu"));
    EXPECT_EQ(After(2), "menu ");
    world->OnForceToMainMenu(Tell("at once"));
    EXPECT_EQ(Story(), "at once ");
}

// The camera may turn back half-way, and still arrives.
TEST_F(World, AViewCanBeLeftBeforeItIsReached) {
    world->OnWaittingRoom(Tell("room"));
    bench.Run(0.1);
    world->OnMainMenu(Tell("menu"));
    // Only the end of the story is fixed: the room left half-way may or may not have been reported
    // before the menu.
    EXPECT_THAT(After(2), testing::EndsWith("menu "));
    world->OnStartWorld(Tell("started"));
    bench.Run(0.1);
    // No callback is passed here, and the one still waiting from OnStartWorld is called all the
    // same.
    world->OnForceToMainMenu();
    EXPECT_EQ(After(1), "started ");
}

TEST_F(World, IsNotDrawnBehindItsBlurredPicture) {
    MainWorld::BackgroundObject::OpenBlur(true, MainWorld::BackgroundObject::BlurImg::mainmenu);
    EXPECT_TRUE(world->background.blur->IsActive());
    EXPECT_FALSE(world->maincam->IsEnabled());
    MainWorld::BackgroundObject::OpenBlur(false, MainWorld::BackgroundObject::BlurImg::mainmenu);
    EXPECT_TRUE(world->maincam->IsEnabled());
    const engine::Ref<engine::Node> picture = world->background.blur;
    // Opening a second world removes the first together with its picture, which the Ref shows by
    // becoming empty a frame later. The fixture's plain world pointer isn't updated by this.
    MainWorld::Open();
    bench.Frame();
    EXPECT_FALSE(picture) << "it goes with its world";
}

}  // namespace
