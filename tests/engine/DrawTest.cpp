// Pictures as the renderer makes them without a window.
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/World.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"
#include "engine/draw/FlatShape.h"
#include "engine/draw/FlatSprite.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Window.h"

using namespace engine;

namespace {

// A flat square of the given side, looking up, in the colours "top" and the seat's.
MeshData MakePlate(float side, bool isSeat = false) {
    MeshData data;
    // The last value marks a colour that gives way to the seat colour of the renderer. It is off
    // by default, so plates are green.
    data.palette = {{"top", {0, 0.6f, 0}, 0, 0, isSeat}};
    const float h = side / 2;
    for (const auto& [x, z] : {std::pair{-h, -h}, {h, -h}, {h, h}, {-h, h}})
        data.vertices.push_back({.position = {x, 0, z}, .normal = {0, 127, 0}});
    // Two triangles that share the diagonal from corner 0 to corner 2.
    data.indices = {0, 1, 2, 0, 2, 3};
    data.ranges = {{0, 6, 0, 0}};
    // Shadows have a geometry of their own. Here it equals the visible one, so the shadow has the
    // outline of the plate.
    data.shadowVertices = data.vertices;
    data.shadowIndices = data.indices;
    return data;
}

// Each test starts with an empty world and a picture of 64 by 64 pixels at quality 1. The world is
// emptied before the window closes, so that its nodes still find the graphics when they go.
struct DrawTest : testing::Test {
    void SetUp() override {
        World::Get().Reset();
        ASSERT_TRUE(OpenPicture(64, 64));
        SetQuality(1);
    }
    void TearDown() override {
        World::Get().Reset();
        CloseWindow();
    }
    // Three units from the origin, with a blue background.
    Camera* AddCamera(Vec3 from = {0, 0, -3}) {
        auto* camera = CreateNode("camera")->Add<Camera>();
        camera->GetNode()->SetPosition(from);
        // A camera straight above the origin looks along the y axis, which then can't serve as its
        // upward direction as well. It takes z instead, so z points up in the pictures from above.
        camera->GetNode()->LookAt({}, from.x == 0 && from.z == 0 ? Vec3{0, 0, 1} : Vec3{0, 1, 0});
        camera->fieldOfView = 40;
        camera->background = {0, 0, 1, 1};
        return camera;
    }
    MeshRenderer* Add(Mesh& mesh, Vec3 place = {}) {
        auto* renderer = CreateNode("model")->Add<MeshRenderer>();
        renderer->GetNode()->SetPosition(place);
        renderer->mesh = &mesh;
        return renderer;
    }
    // A square of one unit at the origin. Its texture is plain white, so the picture shows the
    // given colour unchanged.
    FlatSprite* AddSprite(Color color, std::int32_t order) {
        auto* sprite = CreateNode("sprite")->Add<FlatSprite>();
        sprite->texture = &white;
        sprite->size = {1, 1};
        sprite->color = color;
        sprite->order = order;
        return sprite;
    }
    // Lets the world run for 0.02 seconds and takes the picture. Calls to Middle therefore also
    // move time on, which counts in the tests of particles.
    static std::unique_ptr<Texture> Frame() {
        RunFrame(0.02);
        return CaptureScreen();
    }
    static Pixel Middle() { return Frame()->Get(32, 32); }

    Texture white{2, 2, {255, 255, 255, 255}};
};

// The background of AddCamera: where a pixel equals it, nothing has been drawn.
constexpr Pixel blue{0, 0, 255, 255};

TEST_F(DrawTest, TheLatestSceneryAppliesWhicheverEndsFirst) {
    const auto begin = [](float seaHeight) {
        Node* node = CreateNode("scenery");
        // Scenery counts from the moment its node becomes active, so the node sleeps until the
        // height of the sea is set.
        node->SetActive(false);
        node->Add<Scenery>()->surroundings.seaHeight = seaHeight;
        node->SetActive(true);
        return node;
    };
    // Both are active now and the island is the later one, so ending the title changes nothing.
    // Switched on again, the title is the latest, and when it ends the island returns. With
    // neither left, the default applies.
    Node *title = begin(-5), *island = begin(-7);
    title->SetActive(false);
    EXPECT_EQ(GetSurroundings().seaHeight, -7);
    title->SetActive(true);
    title->SetActive(false);
    EXPECT_EQ(GetSurroundings().seaHeight, -7) << "the one before applies again";
    island->SetActive(false);
    EXPECT_EQ(GetSurroundings(), Surroundings());
}

TEST_F(DrawTest, AMissingModelShowsALoudBox) {
    AddCamera({0, 0.4f, -3});
    // A name without a model still gives a mesh that can be drawn, so the mistake shows in the
    // picture: a reddish box in the middle, with the background around it.
    CreateNode("box")->Add<MeshRenderer>()->mesh = Asset<Mesh>("no such model");
    const auto picture = Frame();
    EXPECT_EQ(picture->Get(2, 2), blue);
    const Pixel middle = picture->Get(32, 36);
    EXPECT_GT(middle.r, 100);
    EXPECT_LT(middle.g, 60);
}

TEST_F(DrawTest, ShadowsComeAndGoWithTheQuality) {
    AddCamera({0, 6, 0});
    Mesh ground(MakePlate(3)), lid(MakePlate(0.8f));
    Add(ground)->castsShadow = false;
    // The lid reaches from 0.05 in x and up to -0.02 in z, so it shades the middle without hiding
    // it from the camera above. The ground casts no shadow, which leaves the lid as the cause of
    // the darkening.
    Add(lid, Vec3{0.45f, 0.80f, -0.42f});  // between the middle and the sun
    // The lowest quality draws no shadows and so gives the brightness to compare with.
    SetQuality(0);
    const int bright = Middle().g;
    SetQuality(1);
    EXPECT_LT(Middle().g, bright - 30);
    SetQuality(2);
    EXPECT_LT(Middle().g, bright - 30);
}

TEST_F(DrawTest, MaterialsRecolourByNameAndTint) {
    AddCamera({0, 3, 0});
    Mesh plate(MakePlate(1)), seated(MakePlate(1, true));
    MeshRenderer* renderer = Add(plate);
    const Pixel green = Middle();
    EXPECT_GT(green.g, green.r + 80);

    Material red;
    // The name has to match the colour in the palette of the mesh, which MakePlate calls "top".
    red.SetColor("top", {0.8f, 0, 0, 1});
    renderer->SetMaterial(&red);
    const Pixel recoloured = Middle();
    EXPECT_GT(recoloured.r, recoloured.g + 80);

    // The renderer gets a material of its own, based on the red one, and tints that. Others that
    // use the shared material keep their look.
    renderer->GetOwnMaterial()->SetColor({0, 0, 0, 1});
    EXPECT_LT(Middle().r, recoloured.r - 80);
    EXPECT_EQ(red.GetColor(), Color{}) << "the shared one stays";

    // Without a material the palette counts again, and its colour marked as the seat's takes the
    // red given here.
    renderer->SetMaterial(nullptr);
    renderer->mesh = &seated;
    renderer->seat = {1, 0, 0, 1};
    EXPECT_GT(Middle().r, 150);
}

TEST_F(DrawTest, APictureRecoloursAMesh) {
    AddCamera({0, 3, 0});
    MeshData data = MakePlate(1, true);
    // The new colour goes to the front and moves "top" to place 1, so the vertices have to point
    // there.
    data.palette.insert(data.palette.begin(), {"side", {1, 1, 1}});
    for (MeshVertex& v : data.vertices) v.color = 1;
    Mesh plate(std::move(data));
    MeshRenderer* renderer = Add(plate);
    renderer->seat = {0, 0, 1, 1};
    // The picture has one square of 2 by 2 pixels for each colour of the palette. The first is
    // blue like the seat, so red can come from nowhere but the second, where "top" looks.
    Texture row(4, 2);  // two squares
    row.Set(0, 0, {0, 0, 255, 255});
    row.Set(1, 0, {0, 0, 255, 255});
    row.Set(2, 0, {200, 0, 0, 255});
    row.Set(3, 0, {200, 0, 0, 255});
    renderer->GetOwnMaterial()->SetTexture(&row);
    EXPECT_GT(Middle().r, Middle().b + 80);
    // The texture has been drawn already, so this change has to reach the graphics card again
    // before the next frame.
    row.Set(3, 0, {});
    EXPECT_GT(Middle().b, Middle().r + 80) << "a clear place leaves the seat's colour";
}

TEST_F(DrawTest, AnotherQualityChangesTheNextPictureAndLeavesEverythingInItsPlace) {
    AddCamera({0, 3, 0});
    Mesh left(MakePlate(0.8f)), right(MakePlate(0.8f, true));
    Add(left, {-0.6f, 0, 0});
    Add(right, {0.6f, 0, 0})->seat = {1, 0, 0, 1};
    FlatSprite* sprite = AddSprite({1, 1, 0, 1}, 0);
    sprite->isFacingCamera = true;
    sprite->size = {0.3f, 0.3f};
    sprite->GetNode()->SetPosition({0, 0.1f, 0.8f});
    // The order goes up and down and comes back to 0 and 1, so that leftovers of one quality would
    // show in another.
    for (const int quality : {0, 2, 1, 0, 1}) {
        SetQuality(quality);
        const auto picture = Frame();
        // At 3 units, a view of 40 degrees is 2 * 3 * tan(20°) = 2.18 units high, or about 29
        // pixels a unit. The plates at -0.6 and 0.6 therefore lie around the columns 14 and 50,
        // with a gap between them.
        const Pixel green = picture->Get(14, 32), red = picture->Get(50, 32);
        EXPECT_GT(green.g, green.r + 60) << quality;
        EXPECT_GT(red.r, red.g + 60) << quality;
        EXPECT_EQ(picture->Get(32, 56), (Pixel{255, 255, 0, 255})) << quality;
        EXPECT_EQ(picture->Get(32, 32), blue) << quality;
    }
}

TEST_F(DrawTest, CamerasDrawIntoTargetsUntilTheseAreFreed) {
    Camera* camera = AddCamera();
    auto* target = new RenderTarget(16, 8);
    camera->SetTarget(target);
    EXPECT_EQ(Middle(), (Pixel{0, 0, 0, 255})) << "the screen stays empty";
    EXPECT_EQ(target->Get(3, 3), blue);

    Camera* second = AddCamera();
    second->background = {1, 1, 1, 1};
    CreateNode("shown")->Add<FlatSprite>()->texture = target;
    second->GetNode()->SetPosition({0, 0, -0.1f});
    // The sprite is 0.1 units away, so the near limit has to be smaller than that or the sprite
    // would be cut off.
    second->near = 0.01f;
    EXPECT_EQ(Middle(), blue) << "a sprite shows it";

    // The first camera and the sprite still refer to the target. Both have to let go of it, and
    // what remains is the white background of the second camera.
    delete target;
    EXPECT_EQ(Middle(), (Pixel{255, 255, 255, 255}));
}

TEST_F(DrawTest, ASwitchedOffCameraDrawsOnceOnDemand) {
    RenderTarget target(8, 8);
    Camera* camera = AddCamera();
    camera->SetTarget(&target);
    camera->SetEnabled(false);
    Frame();
    // A frame passes over the disabled camera, so its target is still empty.
    EXPECT_EQ(target.Get(1, 1).b, 0);
    camera->DrawNow();
    EXPECT_EQ(target.Get(1, 1), blue);

    Node* model = AddSprite({1, 0, 0, 1}, 0)->GetNode();
    camera->DrawNow();
    EXPECT_EQ(target.Get(4, 4), (Pixel{255, 0, 0, 255}));
    // No frame runs between this and the next drawing, so the node has to vanish from pictures at
    // once and not at the end of a frame.
    Destroy(model);
    camera->DrawNow();
    EXPECT_EQ(target.Get(4, 4), blue) << "a destroyed node isn't drawn in the same frame";

    camera->SetTarget(nullptr);
    camera->DrawNow();
    // The screen is read without running a frame, so what it shows comes from DrawNow.
    EXPECT_EQ(CaptureScreen()->Get(1, 1), blue);
}

TEST_F(DrawTest, FlatPicturesLieInTheirOrder) {
    AddCamera();
    AddSprite({1, 0, 0, 1}, 5);
    FlatSprite* green = AddSprite({0, 1, 0, 1}, 1);
    EXPECT_EQ(Middle(), (Pixel{255, 0, 0, 255}));
    // A higher order lies further in front, but the layer counts first: in layer -1 the green one
    // is behind in spite of its 9.
    green->order = 9;
    EXPECT_EQ(Middle(), (Pixel{0, 255, 0, 255}));
    green->sortingLayer = -1;
    EXPECT_EQ(Middle(), (Pixel{255, 0, 0, 255}));
    green->color.a = 0.5f;
    green->sortingLayer = 1;
    // Half of the green over the full red gives 0.5 * 255 for both, about 128.
    const Pixel mixed = Middle();
    EXPECT_NEAR(mixed.r, 128, 2);
    EXPECT_NEAR(mixed.g, 128, 2);
}

TEST_F(DrawTest, ClippedBatchesEndAtTheRectangle) {
    AddCamera()->isOrthographic = true;
    // The source below refers to these two whenever pictures are drawn, so they are static and
    // outlive the test. With isShown off it adds nothing to later pictures.
    static FlatBatch batch;
    batch = {};
    AddQuad(batch, {}, {4, 0, 0}, {0, 4, 0}, {0, 0, 1, 1}, 0xffffffff);
    batch.clip = Rect{0, -5, 5, 10};
    static bool isShown;
    isShown = true;
    AddFlatSource([](const Camera&, std::vector<FlatItem>& items) {
        if (isShown) items.push_back({&batch});
    });
    const auto picture = Frame();
    isShown = false;
    // The view is 10 units high, so a unit has 6.4 pixels. The quad reaches from -4 to 4 but is
    // cut at 0: column 30 lies just left of that and column 34 just right.
    EXPECT_EQ(picture->Get(30, 32), blue);
    EXPECT_EQ(picture->Get(34, 32), (Pixel{255, 255, 255, 255}));
}

TEST_F(DrawTest, MaskedBatchesFadeTowardsTheirEdgesAndByAPicture) {
    AddCamera()->isOrthographic = true;  // 10 high
    Texture half(2, 1, {255, 255, 255, 255});
    half.Set(0, 0, {});
    // Smoothing would blend the clear and the white pixel across the quad, and there would be no
    // sharp border in the middle.
    half.isSmooth = false;
    static FlatBatch batch;
    batch = {};
    AddQuad(batch, {}, {4, 0, 0}, {0, 4, 0}, {0, 0, 1, 1}, 0xffffffff);
    // The fade is 2 units wide at the left and right and absent at the top and bottom. From -4 to
    // -2 the quad goes from clear to full, so column 13, at about -2.9, is roughly half visible.
    batch.mask = FlatMask{.area = {-4, -4, 8, 8}, .softness = {2, 0}, .picture = {}};
    static bool isShown;
    isShown = true;
    AddFlatSource([](const Camera&, std::vector<FlatItem>& items) {
        if (isShown) items.push_back({&batch});
    });
    const auto soft = Frame();
    // The background has no red, so the red value tells how much of the white quad is visible.
    EXPECT_LT(soft->Get(7, 32).r, 40);
    EXPECT_NEAR(soft->Get(13, 32).r, 128, 25);
    EXPECT_EQ(soft->Get(32, 32).r, 255);
    EXPECT_EQ(soft->Get(32, 8).r, 255) << "the lower edge is hard";
    batch.mask->picture = &half;
    // The picture of the mask covers the same area, so its clear pixel hides the left half and its
    // white one keeps the right.
    const auto masked = Frame();
    isShown = false;
    EXPECT_EQ(masked->Get(25, 32), blue);
    EXPECT_EQ(masked->Get(40, 32).r, 255);
}

TEST_F(DrawTest, ALostGraphicsCardAndANewSizeDoNoHarm) {
    AddCamera();
    AddSprite({1, 0, 0, 1}, 0);
    const Pixel before = Middle();
    // The same scene has to give the same picture afterwards, without the test loading or creating
    // anything again.
    RestoreWindow();
    EXPECT_EQ(Middle(), before);
    // The sizes include a single pixel, where just the size is checked, and shapes that are wider
    // than high.
    for (const auto& [width, height] : {std::pair{1, 1}, {400, 300}, {210, 90}, {64, 64}}) {
        SetScreenSize(width, height);
        const auto picture = Frame();
        EXPECT_EQ(picture->GetWidth(), width);
        if (width > 1) {
            EXPECT_EQ(picture->Get(width / 2, height / 2), before);
        }
    }
}

TEST_F(DrawTest, DrawingWithoutAWindowHasSizesAndClearColours) {
    // This takes the place of the picture opened in SetUp. Nothing is drawn from here on, yet the
    // screen reports the size asked for and a target has the background of its camera.
    OpenNothing(100, 50);
    RenderTarget target(4, 4);
    AddCamera()->SetTarget(&target);
    EXPECT_EQ(Frame()->GetWidth(), 100);
    EXPECT_EQ(target.Get(1, 1), blue);
}

TEST_F(DrawTest, ScreenPositionsAreMappedBackIntoTheWorld) {
    Camera* camera = AddCamera({1, 2, -3});
    const Vec3 place{0.3f, -0.4f, 0.5f};
    for (const bool isOrthographic : {false, true})
        for (const Rect part : {Rect{0, 0, 1, 1}, Rect{0.5f, 0.25f, 0.5f, 0.5f}}) {
            camera->isOrthographic = isOrthographic;
            camera->part = part;
            // x and y are pixels and z is the distance ahead of the camera, which ToWorld needs to
            // find the same place again.
            const Vec3 screen = camera->ToScreen(place);
            EXPECT_GT(screen.z, 0);
            EXPECT_LT(Distance(camera->ToWorld(screen), place), 1e-3f);
            // The camera looks at the origin, which therefore lies in the middle of its part of
            // the screen. For the second part that is (0.5 + 0.25) * 64 = 48 across and 32 up.
            const Vec3 ahead = camera->ToScreen({});
            EXPECT_NEAR(ahead.x, (part.x + part.width / 2) * 64, 0.01f);
            EXPECT_NEAR(ahead.y, (part.y + part.height / 2) * 64, 0.01f);
        }
    // This is twice the camera's own position, so it lies beyond the camera on the line from the
    // origin.
    EXPECT_LT(camera->ToScreen({2, 4, -6}).z, 0) << "behind the camera";
}

TEST_F(DrawTest, AttachedNodesFollowTheBonesOfAFigure) {
    MeshData data = MakePlate(1);
    data.bones = {{"root", -1, {}}};
    // The point hangs on bone 0, one unit along x, at half the size.
    data.points = {{"hand", 0, {1, 0, 0}, 0.5f}};
    Mesh mesh(std::move(data));
    auto* figure = CreateNode("figure")->Add<Figure>();
    figure->mesh = &mesh;
    EXPECT_FALSE(figure->GetPoint("tail"));
    Node* hand = figure->GetPoint("hand");
    // Asking again gives the same node, so things attached to it stay together; an unknown name
    // gives null.
    EXPECT_EQ(figure->GetPoint("hand"), hand);
    EXPECT_LT(Distance(hand->GetPosition(), {1, 0, 0}), 1e-5f);
    EXPECT_NEAR(hand->GetScale().x, 0.5f, 1e-5f);
    // A quarter turn about y takes (1, 0, 0) to (0, 0, -1), and the bone itself is lifted by 1.
    // The hand follows as soon as the pose is set, without a frame.
    const Mat4 turned[] = {Mat4::Place({0, 1, 0}, Quat::About({0, 1, 0}, 90), {1, 1, 1})};
    figure->SetPose(turned);
    EXPECT_LT(Distance(hand->GetPosition(), {0, 1, -1}), 1e-5f);
    EXPECT_NEAR(hand->GetEuler().y, 90, 0.01f);
}

TEST_F(DrawTest, StoppedParticlesFadeOutAndRestartBeginsAnew) {
    auto* particles = CreateNode("sparks")->Add<Particles>();
    particles->playsAtStart = false;
    particles->lifeFrom = particles->lifeTo = 0.5f;
    particles->rate = 100;
    particles->Play();
    // Ten frames of 0.02 seconds at 100 a second make 20 particles, none of which has reached its
    // 0.5 seconds yet.
    for (int i = 0; i < 10; ++i) RunFrame(0.02);
    EXPECT_NEAR(double(particles->GetCount()), 20, 1);
    particles->Stop();
    RunFrame(0.02);
    // Stop ends the supply but lets the living ones finish. The 30 frames that follow last 0.6
    // seconds, longer than any of them lives.
    EXPECT_TRUE(particles->IsPlaying());
    for (int i = 0; i < 30; ++i) RunFrame(0.02);
    EXPECT_FALSE(particles->IsPlaying());
    particles->burst = 7;
    particles->Restart();
    // The burst is there right after Restart, before a frame has run.
    EXPECT_EQ(particles->GetCount(), 7u);
}

TEST_F(DrawTest, ModelsFlyLikePictures) {
    AddCamera({0, 3, 0});
    Mesh plate(MakePlate(1));
    auto* particles = CreateNode("clods")->Add<Particles>();
    particles->mesh = &plate;
    particles->rate = 0;
    particles->burst = 1;
    particles->delay = 0.1f;
    // Without speed and at size 1 the model stays where the camera looks, and white leaves its own
    // green as it is.
    particles->speedFrom = particles->speedTo = 0;
    particles->sizeFrom = particles->sizeTo = 1;
    particles->startColor = particles->endColor = {1, 1, 1, 1};
    particles->Restart();
    // This frame ends at 0.02 seconds, before the delay of 0.1 is over. The six below bring the
    // time to 0.14.
    EXPECT_EQ(Middle(), blue);
    for (int i = 0; i < 6; ++i) RunFrame(0.02);
    const Pixel middle = Middle();
    EXPECT_GT(middle.g, middle.b + 60);
}

TEST(Pixels, APictureSurvivesItsFile) {
    Texture texture(3, 2);
    texture.Set(2, 1, {10, 20, 30, 40});
    const auto read = Texture::FromFile(texture.ToPng());
    ASSERT_TRUE(read);
    EXPECT_EQ(read->GetPixels(), texture.GetPixels());
    // The first 40 bytes hold the whole header with the size but no complete picture, and that
    // must not be enough.
    EXPECT_FALSE(Texture::FromFile(texture.ToPng().substr(0, 40)));
    EXPECT_FALSE(Texture::FromFile("no picture"));
}

TEST(Pixels, APictureReadInTheBackgroundHasItsSizeAtOnceAndItsPixelsWhenAsked) {
    Texture noise(64, 64);
    for (int i = 0; i < 64 * 64; ++i) noise.Set(i % 64, i / 64, {std::uint8_t(i * 37), std::uint8_t(i * i), std::uint8_t(i / 7), 255});
    const std::string file = noise.ToPng();
    const auto read = Texture::FromFileSoon("noise", file);
    // The size comes from the header and doesn't wait for the pixels, which GetPixels has to wait
    // for if they aren't ready.
    EXPECT_EQ(read->GetWidth(), 64);
    EXPECT_EQ(read->GetPixels(), noise.GetPixels());
    // Half a file still has its header, so a texture is returned before the damage is known. It
    // then shows the picture for missing ones, whereas FromFile would return null. Text without a
    // header is refused at once.
    const auto damaged = Texture::FromFileSoon("damaged", file.substr(0, file.size() / 2));
    ASSERT_TRUE(damaged);
    EXPECT_EQ(damaged->Get(5, 0), Texture::Missing()->Get(5, 0));
    EXPECT_FALSE(Texture::FromFileSoon("nothing", "no picture"));
}

}  // namespace
