// Pictures as the renderer makes them without a window.
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/Window.h"

using namespace engine;

namespace {

struct DrawTest : testing::Test {
    void SetUp() override { ASSERT_TRUE(OpenPicture(64, 64)); }
    void TearDown() override {
        World::Get().Reset();
        CloseWindow();
    }
    Camera* AddCamera() {
        auto* camera = CreateNode("camera")->Add<Camera>();
        camera->GetNode()->SetPosition({0, 0.4f, -3});
        camera->fieldOfView = 40;
        camera->background = {0, 0, 1, 1};
        return camera;
    }
};

TEST_F(DrawTest, AMissingModelShowsALoudBox) {
    AddCamera();
    CreateNode("box")->Add<MeshRenderer>()->mesh = Asset<Mesh>("no such model");
    RunFrame(0.02);
    const auto picture = CaptureScreen();
    EXPECT_EQ(picture->Get(2, 2), (Pixel{0, 0, 255, 255}));
    const Pixel middle = picture->Get(32, 32);
    EXPECT_GT(middle.r, 100);
    EXPECT_LT(middle.g, 60);
}

}  // namespace
