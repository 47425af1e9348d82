// The opening of a match, close-ups and finishing moves: code that waits for one of them is called once, however it ends.
#include <gtest/gtest.h>

#include "arena/Arena.h"
#include "arena/StartArena.h"
#include "arena/camera/CameraView.h"
#include "arena/figure/PlayerFigure.h"
#include "arena/staging/ArenaIntro2.h"
#include "arena/staging/CombatCamera.h"
#include "arena/staging/FinishHimObj.h"
#include "engine/Time.h"
#include "match/MatchBench.h"
#include "match/event/TakeAction.h"

namespace {

using State = CombatCamera::CombatingState;

// A match bench with the arena and the built content ready. No match is open yet: tests call Begin
// for a quiet board, or Open if they want to see the opening.
struct Staged : MatchBench {
    Staged() {
        StartArena();
        AssetsBundleHandle::OpenBuilt(PROJECT_FOLDER "/build/content");
    }
    // On a board where nobody acts on their own.
    void Begin() {
        // The order matters: a turn can be stopped only after the first one has begun. A close-up
        // may have started by then, so the last step ends it and tests begin with none.
        Open("mode_ffa", 4);
        FirstTurn();
        Turn().OnStopTurn();
        bench.Run(1);
        MatchView::Get().stage->StopCombat();
    }
    // An event with a close-up on the first block.
    static Service::Formula Event(const std::string& style) {
        // The event happens on block 0 and hits block 1. The style goes in unchecked, so tests can
        // also pass one that doesn't exist.
        Service::Formula event("blockID", 0);
        event.AddFormula("combat", style);
        event.AddFormula("blockIDs", 1).SetTag("hit");
        return event;
    }
    static CombatCamera& Combat() { return *CombatCamera::instance(); }
};

TEST(Staging, TheCameraStandsOnThePlayersOwnSide) {
    Staged match;
    match.Begin();
    engine::Vec3 home = Arena::Place(*PlayingData::player->block())->GetPosition();
    home.y = 0;
    // The way the camera looks, as a vector of length 1. It has to point from the player's home
    // across the middle of the island, so its product with home is negative, and 0.86 is about the
    // cosine of 30 degrees.
    const engine::Vec3 ahead = CameraView::instance()->GetNode()->GetLocalRotation() * engine::Vec3{0, 0, 1};
    EXPECT_LT(Dot(ahead, home), -0.86f * home.Length()) << "within 30 degrees";
}

TEST(Staging, CodeThatWaitsForACloseUpGoesOnOnce) {
    Staged match;
    match.Begin();
    // Ends a close-up from outside, either by stopping it or by starting another. For any other
    // word it does nothing and the close-up runs to its own end.
    const auto cut = [](const char* how) {
        if (std::string_view(how) == "stop") MatchView::Get().stage->StopCombat();
        else if (std::string_view(how) == "next") Staged::Combat().OnRenderCombatView(*PlayingData::player, Service::Formula(), [] {});
    };
    // All 72 combinations run in the same match, so each one must also leave the camera ready for
    // the next.
    for (const std::string style : {"around_random", "follow", "around_nothing", "no such shot"})
        for (const State at : {State::Start, State::ZoomIn, State::Combating, State::Acting, State::Finish, State::ZoomOut})
            for (const char* how : {"stop", "next", "itself"}) {
                SCOPED_TRACE(style + ' ' + std::string(core::NameOf(at)) + ' ' + how);
                int acted = 0, ended = 0;
                const double begin = engine::RealTime();
                Staged::Combat().OnRenderCombatView(*PlayingData::player, Staged::Event(style), [&] {
                    // This is the code that waits: it acts, takes half a second, and then waits
                    // again for the close-up to finish. Both callbacks have to come exactly once,
                    // whatever cuts in between.
                    ++acted;
                    Service::Timmer::Wait(0.5f, ArenaManager::Instant->GetNode(),
                                          [&] { Staged::Combat().OnFinishCombatView([&] { ++ended; }); });
                });
                // A shot may end without passing through the wanted state, so the end of the
                // action also ends this wait.
                ASSERT_TRUE(match.bench.RunUntil([&] { return Staged::Combat().State() == at || ended > 0; }, 20));
                cut(how);
                ASSERT_TRUE(match.bench.RunUntil([&] { return ended > 0; }, 20));
                // Longer than the 0.5 s timer above, so that a second call of the action would
                // also have ended by now and be counted.
                match.bench.Run(0.6);
                EXPECT_EQ(acted, 1);
                EXPECT_EQ(ended, 1);
                // The 0.5 s of the action and the 0.6 s of waiting are part of the measured time:
                // with the 5 s allowed they make 6.1.
                EXPECT_LT(engine::RealTime() - begin, 6.2) << "at most 5 s longer";
                EXPECT_FALSE(Staged::Combat().isCombating());
                // A close-up may change the speed of time and the main camera. Both must be back,
                // or the rest of the match would run slowly or be seen from the wrong place.
                EXPECT_EQ(engine::GetSpeed(), 1);
                EXPECT_EQ(engine::Camera::Main(), CameraView::instance()->zoom->cam.Get());
            }
}

TEST(Staging, AnActionHitsOnceHoweverItsCloseUpEnds) {
    Staged match;
    match.Begin();
    PlayingData &me = *PlayingData::player, &other = *PlayingData::OfSeat(1);
    ActionData& action = *ActionData::GetActionData("act_0");
    // Things that can happen in the middle of an action. Those that disturb the match also put it
    // right again, since all rounds share one match.
    const std::pair<const char*, std::function<void()>> causes[] = {
        {"nothing", [] {}},
        {"a turn begins",
         [&] {
             other.display()->OnStartTurn(9);
             match.Turn().OnStopTurn();
         }},
        {"the player's turn ends",
         [&] {
             me.display()->OnStartTurn(8);
             me.display()->OnEndTurn(false);
         }},
        {"the arena stops",
         [] {
             ArenaManager::Instant->Stop();
             // Stopping the arena must not keep the following rounds from playing, so it is marked
             // as ready again.
             ArenaManager::isReady = true;
         }},
        {"the action is ended", [] { EventRenderManager::TakeAction::Finish(); }},
        {"another action",
         [&] {
             EventRenderManager::TakeAction::Callback(&other, Service::Formula(), -1);
             MatchView::Get().stage->StopCombat();
         }},
    };
    for (const State at : {State::Start, State::ZoomIn, State::Combating, State::Acting, State::Finish, State::ZoomOut})
        for (const auto& [cause, happens] : causes) {
            SCOPED_TRACE(std::string(core::NameOf(at)) + ", " + cause);
            // Each round costs a heart, so without this the other player would be dead after a few
            // of them.
            other.stateData->ResetState();
            const std::int32_t hearts = other.stateData->Hp.RemainPoint();
            // Set before each action, because the wait below needs a close-up every time.
            // Otherwise hits that follow soon after a close-up get none, as
            // HitsThatMatterGetACloseUp shows.
            Staged::Combat().isFixCombat = true;
            EventRenderManager::TakeAction::Callback(&me, EventRenderManager::TakeAction::Calculate(me, action, *other.block()), -1);
            ASSERT_TRUE(match.bench.RunUntil([&] { return Staged::Combat().State() == at; }, 20));
            happens();
            ASSERT_TRUE(match.bench.RunUntil([] { return !EventRenderManager::TakeAction::IsPlaying(); }, 20));
            // Gives a late second hit the time to arrive before the hearts are counted.
            match.bench.Run(8, 0.05);
            // Exactly one heart: an interrupted action must neither lose its hit nor land it
            // twice.
            EXPECT_EQ(other.stateData->Hp.RemainPoint(), hearts - 1);
            EXPECT_FALSE(Staged::Combat().isCombating());
            EXPECT_EQ(engine::GetSpeed(), 1);
        }
}

TEST(Staging, NoActionTakesMuchLongerWithACloseUp) {
    Staged match;
    match.Begin();
    PlayingData &me = *PlayingData::player, &other = *PlayingData::OfSeat(1);
    bool isSeen = false;
    // Plays one action and returns its length in seconds. As a side effect isSeen tells whether
    // the studio ran during this call, so it is valid only until the next one.
    const auto measure = [&](ActionData& action, bool isClose) {
        GameSetting::setting().isIgnoreCombatView = !isClose;
        Staged::Combat().isFixCombat = true;
        other.stateData->ResetState();
        const double begin = engine::RealTime();
        EventRenderManager::TakeAction::Callback(&me, EventRenderManager::TakeAction::Calculate(me, action, *other.block()), -1);
        isSeen = false;
        match.bench.RunUntil([&] {
            // The studio runs for a part of the action only, so the result is gathered over all
            // polls.
            isSeen |= Staged::Combat().studio->isStudioRuning();
            return !EventRenderManager::TakeAction::IsPlaying();
        }, 40);
        // Taken before the pause below, which only lets the board settle and must not count.
        const double seconds = engine::RealTime() - begin;
        match.bench.Run(3, 0.05);
        return seconds;
    };
    for (ActionData* action : ActionData::ActionDatas.All())
        if (action->ActionType == ActionType::Atk) {
            // The two are measured from left to right, so isSeen belongs to the run with the
            // close-up.
            const double plain = measure(*action, false), close = measure(*action, true);
            EXPECT_TRUE(isSeen) << action->ID << " has no shot of its own";
            EXPECT_LE(close - plain, 5) << action->ID;
        }
    // The settings outlive this test, so close-ups are left switched on for those that follow.
    GameSetting::setting().isIgnoreCombatView = false;
}

TEST(Staging, HitsThatMatterGetACloseUp) {
    Staged match;
    match.Begin();
    const ActionData& action = *ActionData::GetActionData("act_0");
    const PlayingData& me = *PlayingData::player;
    // Makes an event in which the player is hit a number of times and tells whether the camera
    // added a close-up to it. The camera remembers earlier calls, so the order of the checks below
    // matters.
    const auto isClose = [&](int hits, int damage = 1) {
        Service::Formula event("blockID", 0);
        for (int i = 0; i < hits; ++i)
            event.AddFormula("hit", true).SetTag("eventData").AddArg("damage", damage).AddArg("hitSeat", me.userSeat());
        Staged::Combat().OnCalulateCombatView(me, action, event);
        return event["combat"].isHave;
    };
    EXPECT_FALSE(isClose(0));
    EXPECT_FALSE(isClose(2, 0)) << "nobody is hurt";
    EXPECT_TRUE(isClose(1)) << "the first blow of a match";
    // After the first close-up even double hits get none. Only the fifth event from there, again a
    // double hit, gets the next.
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(isClose(2)) << "a pause";
    EXPECT_FALSE(isClose(1));
    EXPECT_TRUE(isClose(2));
    // Brings the player down to the last heart. Each blow has an id of its own, and the limit on i
    // ends the loop even if the blows take nothing.
    for (int i = 1; me.stateData->Hp.RemainPoint() > 1 && i < 9; ++i) {
        Service::Formula blow("hit", true);
        blow[0].SetUniID(std::to_string(i));
        me.stateData->Hp.AddStack(blow.GetFormula("hit"));
    }
    // The previous event had a close-up, so by the count alone this single hit would get none.
    EXPECT_TRUE(isClose(1)) << "it may be the player's last, pause or not";
}

TEST(Staging, HeroesReturnToTheirFiguresAfterTheOpening) {
    Staged match;
    for (const bool isEndless : {false, true}) {
        match.Open("mode_ffa", 4);
        ASSERT_TRUE(match.bench.RunUntil([] { return bool(ArenaIntro2::instant); }, 60, 0.05));
        // With its animator switched off the opening can't come to its end by animation. It still
        // has to finish, only later: within 15.1 s instead of 12.
        if (isEndless) ArenaIntro2::instant->animcallback->GetNode()->Get<engine::StateAnimator>()->SetEnabled(false);
        const double begin = engine::RealTime();
        ASSERT_TRUE(match.bench.RunUntil([] { return !ArenaIntro2::instant; }, 30));
        EXPECT_LT(engine::RealTime() - begin, isEndless ? 15.1 : 12);
        match.FirstTurn();
        match.bench.Run(1);
        for (const PlayingData* player : PlayingData::Ready()) {
            const CharacterFigure* figure = PlayerFigure::FigureOf(player->character());
            ASSERT_TRUE(figure->avatar) << player->userName();
            // The opening shows the heroes elsewhere, so each has to hang under the body of its
            // figure again.
            EXPECT_EQ(figure->avatar->GetNode()->GetParent(), figure->t_body.Get());
        }
        // The next round opens a new match on the same bench, so this one has to be left first.
        match.Leave();
    }
}

TEST(Staging, PlayersWhoLeaveDuringTheOpeningAreRemoved) {
    Staged match;
    match.Open("mode_ffa", 4);
    // Waits until all four players are in the air, so that one of them can leave in the middle of
    // the drop.
    ASSERT_TRUE(match.bench.RunUntil([] { return engine::FindAll<PrachuteDroping>().size() == 4; }, 60, 0.05));
    PlayingData& gone = *PlayingData::OfSeat(2);
    gone.display()->OnDisconnect();
    match.bench.Run(0.1);
    EXPECT_EQ(engine::FindAll<PrachuteDroping>().size(), 3u);
    match.FirstTurn();
    match.bench.Run(1);
    // The figure and its avatar still exist after the player has left: the avatar is hidden, not
    // destroyed.
    EXPECT_FALSE(PlayerFigure::FigureOf(gone.character())->avatar->GetNode()->IsActive());
    EXPECT_EQ(PlayingData::Ready().size(), 3u);
}

TEST(Staging, ThePlayerWhoRemainsWhenOthersLeaveDuringTheOpeningWins) {
    Staged match;
    match.Open("mode_duel", 2);
    ASSERT_TRUE(match.bench.RunUntil([] { return bool(ArenaIntro2::instant); }, 60, 0.05));
    // Two seconds into the opening no turn has been played yet, so the win has to come from the
    // leaving alone.
    match.bench.Run(2);
    PlayingData::OfSeat(1)->display()->OnDisconnect();
    EXPECT_TRUE(match.PlayToEnd(60));
    EXPECT_EQ(match.winner, PlayingData::player->userTeam());
}

TEST(Staging, AFinishingMoveEndsWithItsHero) {
    Staged match;
    match.Begin();
    ASSERT_TRUE(FinishHimObj::Find(""));
    // An id may name some other template by its path. It must not be opened as a finishing move.
    EXPECT_EQ(FinishHimObj::Find("../../pages/ConsoleManager"), FinishHimObj::Find("")) << "ids come from other players";
    EXPECT_NE(FinishHimObj::Find("finish_confetti"), FinishHimObj::Find(""));
    for (const char* id : {"", "finish_confetti", "finish_fireworks"})
        for (const bool isLeaving : {false, true}) {
            SCOPED_TRACE(id);
            engine::Node* place = engine::CreateNode("place");
            AvatarObj* hero = AvatarObj::Create("cha_0", place);
            hero->Init();
            int ended = 0;
            FinishHimObj::Open(id, *hero, [&] { ++ended; });
            match.bench.Run(0.4);
            // The hero disappears in the middle of the move. The callback must still come once,
            // since whoever waits for it would otherwise wait for ever.
            if (isLeaving) engine::Destroy(hero->GetNode());
            match.bench.Run(3);
            EXPECT_EQ(ended, 1);
            // The place goes with everything below it, including a hero that has stayed.
            engine::Destroy(place);
        }
}

TEST(Staging, AMatchThatIsLeftLeavesNothingBehind) {
    Staged match;
    match.Begin();
    // The moment of leaving shifts with i: from 0 to 2.9 s into a close-up, and from 0 to 10.73 s
    // into an opening. Begin at the end opens the match that the next round needs.
    for (int i = 0; i < 30; ++i) {
        Staged::Combat().OnRenderCombatView(*PlayingData::player, Staged::Event(i % 2 ? "follow" : "around_near"), [] {});
        match.bench.Run(0.1 * i);
        match.Leave();
        EXPECT_EQ(engine::GetSpeed(), 1);
        // Not one camera may remain, as a leftover would go on drawing beside that of the next
        // match.
        EXPECT_TRUE(engine::FindAll<engine::Camera>().empty());
        match.Open("mode_ffa", 4);
        match.bench.Run(0.37 * i);  // some matches are left in the middle of their opening
        match.Leave();
        EXPECT_TRUE(engine::FindAll<engine::Camera>().empty());
        match.Begin();
    }
}

}  // namespace
