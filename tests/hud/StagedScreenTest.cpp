// Openings, close-ups and last blows use the whole screen; however they end, the player gets it back.
#include "HudBench.h"
#include "arena/camera/CameraView.h"
#include "arena/camera/CaptureScreenBlur.h"
#include "arena/staging/ArenaIntro2.h"
#include "arena/staging/CombatCamera.h"
#include "arena/staging/FinishHimObj.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "screens/hud/players/PlayerRow.h"

namespace {

// Cuts staged scenes short at many moments and checks that the cards, cameras and speed of the
// game are normal again afterwards. CloseUp() builds the event that the shared CombatCamera turns
// into a combat view, and the bench moves time on to the moment of the cut. The last test works
// differently: it draws into a small picture and reads one pixel back.
Service::Formula CloseUp(std::string_view style) {
    Service::Formula event("blockID", 0);
    event.AddFormula("combat", style);
    return event;
}

TEST(StagedScreen, LivingPlayersCardsShowSwordsWhileACloseUpIsAnnounced) {
    HudBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    match.Turn().OnStopTurn();
    PlayingData::OfSeat(2)->display()->OnDead(nullptr);
    match.bench.Run(3);
    const auto marked = [] {
        std::string seats;
        for (const PlayingData* player : PlayingData::Ready()) {
            const PlayerCard* card = PlayerRow::CardOf(*player);
            if (card && card->t_combatSchema->IsActive()) seats += std::to_string(player->userSeat());
        }
        return seats;
    };
    EXPECT_EQ(marked(), "");
    CombatCamera::instance()->OnRenderCombatView(*PlayingData::player, CloseUp("around_near"), [] {});
    match.bench.Run(0.2);
    // Four players sit at seats 0 to 3 and seat 2 has died above, so its digit is missing.
    EXPECT_EQ(marked(), "013");
    match.bench.RunUntil([] { return CombatCamera::instance()->State() == CombatCamera::CombatingState::Acting; }, 5);
    EXPECT_EQ(marked(), "") << "the picture is free";
    CombatCamera::instance()->Stop();
    match.bench.Frame();
    EXPECT_TRUE(PlayerRow::CardOf(*PlayingData::player)->GetNode()->IsActive()) << "back on the console";
}

// LOADS=100 build/quick/tests/test_hud --gtest_filter=StagedScreen.*
TEST(StagedScreen, ASceneMayBeLoadedInTheMiddle) {
    const char* wished = std::getenv("LOADS");
    // Text that isn't a number makes atoi give 0, which skips the rounds and leaves just the final
    // match.
    const int loads = wished ? std::atoi(wished) : 9;
    HudBench match;
    engine::AddScene("next", [] {
        Manager::Init(engine::CreateNode("Manager")->Add<Manager>());
        engine::CreateNode("interface")->Add<engine::Root>();
    });
    for (int i = 0; i < loads; ++i) {
        SCOPED_TRACE(i);
        match.Open("mode_ffa", 4);
        match.bench.RunUntil([] { return bool(ArenaIntro2::instant); }, 60, 0.05);
        // This wait and the one below shift the cut from round to round: round 4 waits 1.48
        // seconds here and 0.44 seconds there. 29 and 23 share no factor with each other or with
        // 3, so a long run keeps pairing moments and scenes anew.
        match.bench.Run(0.37 * (i % 29), 0.05);
        // The remainder picks the scene to cut: 0 stays with the opening, 1 starts a close-up and
        // 2 kills seat 1. Nine rounds give each of them three goes.
        if (i % 3 > 0) match.FirstTurn();
        if (i % 3 == 1)
            CombatCamera::instance()->OnRenderCombatView(*PlayingData::player, CloseUp(i % 2 ? "follow" : "around_near"), [] {});
        if (i % 3 == 2) PlayingData::OfSeat(1)->display()->OnDead(PlayingData::player.get());
        match.bench.Run(0.11 * (i % 23), 0.02);

        PlayingData::OnClearAll();
        engine::LoadScene("next");
        match.bench.Run(0.1);
        EXPECT_EQ(engine::GetSpeed(), 1);
        EXPECT_EQ(engine::FindAll<engine::Camera>().size(), 1u) << "that of the interface";
        EXPECT_TRUE(engine::FindAll<FinishHimObj>().empty());
        match.Leave();
    }
    // After all those cuts a whole match must still start, with its console shown and its own
    // camera as the main one.
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    EXPECT_TRUE(match.Console().GetNode()->IsActive());
    EXPECT_EQ(engine::Camera::Main(), CameraView::instance()->zoom->cam.Get());
}

TEST(StagedScreen, ABlurredPictureIsTakenWithoutTheInterface) {
    HudBench match;
    if (!engine::OpenPicture(320, 180)) {
        GTEST_SKIP() << "nothing can be drawn here";
    }
    auto* world = engine::CreateNode("eye")->Add<engine::Camera>();
    // The world is blue and the page over it red, so the colour of one pixel tells which of them
    // was captured.
    world->background = {0, 0, 1, 1};
    engine::Node* screen = engine::Root::Get()->GetNode();
    screen->Add<engine::Panel>();
    const auto add = [screen](const char* name, engine::Color color) {
        auto* piece = engine::CreateNode(name, screen)->Add<engine::Piece>();
        piece->SetSize(3000, 3000);
        piece->color = color;
        return piece;
    };
    add("page", {1, 0, 0, 1});
    auto* shown = engine::CreateNode("shown", screen)->Add<engine::Image>();
    bool isDone = false;
    CaptureScreenBlur::Instant()->Capture(*shown, [&] { isDone = true; });
    match.bench.Frame();
    EXPECT_TRUE(match.bench.RunUntil([&] { return isDone; }, 1));
    match.bench.Frame();
    EXPECT_EQ(shown->GetHeight(), 1080) << "all over the screen";
    // The centre of the 320 by 180 picture. The checks from here on are EXPECT, so a failed one
    // still reaches CloseWindow().
    const engine::Pixel middle = engine::CaptureScreen()->Get(160, 90);
    EXPECT_GT(middle.b, 200);
    EXPECT_LT(middle.r, 60) << "the page isn't in it";
    engine::CloseWindow();
}

}  // namespace
