// Whole matches over the relay: every client shows the same one.
#include <gmock/gmock.h>

#include <array>
#include <cstdlib>
#include <random>

#include "OnlineMatch.h"
#include "match/relay/RoomQueue.h"

namespace {

// The plan is called after the clients have started and before Play, and only registers what shall
// happen later. By default nothing does.
struct OnlineCase {
    const char* name;
    OnlineMatch::Options options;
    std::function<void(OnlineMatch&)> plan = [](auto&) {};
};
// Without this, a failed case would be printed as its bytes and not by its name.
void PrintTo(const OnlineCase& c, std::ostream* out) { *out << c.name; }

// TROUBLES=3 adds that many troubles of any kind: for one client or all, at any time or just as an event is sent.
void MakeTrouble(OnlineMatch& match, int seed, int clients) {
    const char* count = std::getenv("TROUBLES");
    // The seed of the match also decides its troubles, so a failure can be repeated. Every draw
    // moves those after it: adding one changes all later troubles of that seed.
    std::minstd_rand draw{std::uint32_t(seed) * 7919 + 13};
    // The upper end is excluded, and the last two digits of a draw are dropped: 12345 with
    // between(2, 200) gives 123 % 198 + 2 = 125.
    const auto between = [&](int from, int to) { return from + int(draw() / 100 % std::uint32_t(to - from)); };
    for (int left = 0, i = count ? std::atoi(count) : 0; i > 0; --i) {
        const std::size_t who = std::size_t(between(0, clients));
        // Half of the troubles last whole seconds from 1 to 49, the other half 0.1 to 3.9 s, short
        // enough to fall within a single turn.
        const double away = between(0, 2) ? between(1, 50) : between(1, 40) / 10.;
        // The order matters: the first four pass, the last two are for good, and the choice below
        // picks by these positions.
        const std::function<void()> troubles[] = {
            [&match, who, away] { match.Cut(who, away); },
            [&match, who, away] { match.Freeze(who, away); },
            [&match, who, away] { match.Slow(who, away, 3); },
            [&match, clients, away] {
                // Everybody is cut at once but returns a second apart: with 10 s and three
                // clients, after 5, 6 and 7 s.
                for (int each = 0; each < clients; ++each) match.Cut(std::size_t(each), away / 2 + each);
            },
            [&match, who] { match.Quit(who); },
            [&match, who] { match.Kill(who); },
        };
        // One in five leaves, as long as fewer than all but one have been chosen to. With four
        // clients at most three of these troubles are departures; those from CutLines aren't
        // counted here.
        const bool isLeaving = left + 1 < clients && !between(0, 5);  // one client stays
        left += isLeaving;
        const auto& trouble = troubles[isLeaving ? between(4, 6) : between(0, 4)];
        constexpr std::array events{"EndTurn", "Next", "PlayerTakeAction", "PlayerMove", "PlayerChooseGround", "GameOver"};
        // Twelve numbers for six events: half of the troubles hang on an event, the other half on
        // a time. GameOver is taken the first time it is sent, the others somewhere from the 1st
        // to the 15th time.
        const std::size_t event = std::size_t(between(0, 12));
        if (event < events.size())
            match.as(events[event], event == 5 ? 1 : between(1, 16), OnlineMatch::Moment(between(0, 2)), [trouble](auto) { trouble(); });
        else match.at(between(0, 4) ? between(2, 200) : between(20, 200) / 10., trouble);
    }
}

// CUTS=3 breaks that many connections in each match, anybody's and for up to 50 s; one in eight for good.
void CutLines(OnlineMatch& match, int seed, int clients) {
    std::minstd_rand draw{std::uint32_t(seed) * 7919};
    const auto between = [&](int from, int to) { return from + int(draw() / 100 % std::uint32_t(to - from)); };
    // Without CUTS the loop doesn't run. Everything is drawn now, while the match is prepared;
    // only the cut itself waits for its time.
    for (int cuts = std::getenv("CUTS") ? std::atoi(std::getenv("CUTS")) : 0; cuts > 0; --cuts)
        match.at(between(2, 200), [&match, who = std::size_t(between(0, clients)), away = between(1, 50), isLeaving = !between(0, 8)] {
            isLeaving ? match.Kill(who) : match.Cut(who, away);
        });
    // TROUBLES works with or without CUTS. It has a generator of its own, so adding troubles
    // leaves the cuts of a seed as they were.
    MakeTrouble(match, seed, clients);
}

// Which client is disconnected, when and for how many seconds.
struct LineCut {
    double at;
    std::size_t client;
    double seconds;
};
// Turns a list of cuts into a plan. Each cut is copied into its event, which runs during Play,
// long after this loop is done.
std::function<void(OnlineMatch&)> Cuts(std::vector<LineCut> cuts) {
    return [cuts = std::move(cuts)](OnlineMatch& match) {
        for (const LineCut& cut : cuts) match.at(cut.at, [&match, cut] { match.Cut(cut.client, cut.seconds); });
    };
}

class OnlineMatches : public testing::TestWithParam<OnlineCase> {};

TEST_P(OnlineMatches, AreTheSameForEverybody) {
    OnlineMatch match(GetParam().options);
    GetParam().plan(match);
    // Play also returns false when it stops at a difference, so the message about hanging may come
    // with one; the next line tells which it was.
    EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
    EXPECT_EQ(match.difference, "");
    // Every client that reports a winner has to report the same one, and at least one has to
    // report.
    EXPECT_EQ(match.winners.size(), 1u);
    // A match in which hardly any notes were compared would have no difference either, and prove
    // nothing.
    EXPECT_GT(match.comparedTurns, 3);
}

// Client 0 is the host in the names of these cases. Where a case has a seed and times, they belong
// together: another seed, delay or time moves the trouble to a different moment of the match.
INSTANTIATE_TEST_SUITE_P(
    All, OnlineMatches,
    testing::Values(
        OnlineCase{"TwoPlayersAndTwoBots", {.clients = 2, .seats = 4}},
        OnlineCase{"FourPlayers", {.clients = 4, .seats = 4, .delay = 0.08}},
        OnlineCase{"SlowLines", {.clients = 3, .seats = 4, .delay = 0.4}},
        OnlineCase{"SlowPictures", {.clients = 4, .seats = 4, .delay = 0.08, .isSeen = true}},
        OnlineCase{"Duel", {.clients = 2, .seats = 2, .delay = 0.08, .mode = "mode_duel"}},
        OnlineCase{"Teams", {.clients = 2, .seats = 4, .delay = 0.08, .mode = "mode_team"}},
        OnlineCase{"OnADrawnIsland",
                   {.clients = 3, .seats = 4, .delay = 0.08, .island = "drawn"},
                   Cuts({{40, 1, 12}})},
        OnlineCase{"TrapsEverywhere", {.clients = 4, .seats = 4, .delay = 0.4, .island = "traps"}},
        OnlineCase{"TheHostLeavesInAStorm",
                   {.clients = 4, .seats = 4, .delay = 0.08, .island = "weather"},
                   [](OnlineMatch& m) {
                       // The guest is back at 52 s, well before the host leaves, so its notes can
                       // be compared again by then.
                       m.at(40, [&m] { m.Cut(1, 12); });
                       m.at(90, [&m] { m.Kill(0); });
                   }},
        OnlineCase{"AGuestLeaves", {.clients = 3, .seats = 4, .delay = 0.08}, [](OnlineMatch& m) { m.at(60, [&m] { m.Kill(1); }); }},
        OnlineCase{"TheHostLeaves", {.clients = 3, .seats = 4, .delay = 0.08}, [](OnlineMatch& m) { m.at(60, [&m] { m.Kill(0); }); }},
        OnlineCase{"TheHostQuitsAndLooksAtTheBoard",
                   {.clients = 3, .seats = 4, .delay = 0.08},
                   [](OnlineMatch& m) { m.at(60, [&m] { m.Quit(0); }); }},
        OnlineCase{"TheHostLeavesBeforeTheFirstTurn",
                   {.clients = 3, .seats = 4, .delay = 0.08},
                   [](OnlineMatch& m) { m.at(6, [&m] { m.Kill(0); }); }},
        OnlineCase{"AGuestsLineBreaks", {.clients = 3, .seats = 4, .delay = 0.08}, Cuts({{40, 1, 12}})},
        OnlineCase{"TheHostsLineBreaks", {.clients = 3, .seats = 4, .delay = 0.4}, Cuts({{40, 0, 25}})},
        OnlineCase{"ALineBreaksWhileTheBoardIsBuilt", {.clients = 3, .seats = 4, .delay = 0.08}, Cuts({{5, 2, 20}})},
        OnlineCase{"BackWhileTrapsGoOff",
                   {.clients = 4, .seats = 4, .delay = 0.4, .seed = 579, .island = "traps"},
                   Cuts({{7, 3, 24}, {76, 1, 46}})},
        OnlineCase{"AwayWhileARingBreaks",
                   {.clients = 4, .seats = 4, .delay = 0.08, .seed = 234, .isEveryCard = true},
                   Cuts({{44, 3, 17}, {168, 2, 10}, {180, 1, 9}})},
        OnlineCase{"BackAsTheirTurnBegins",
                   {.clients = 3, .seats = 4, .delay = 0.4, .mode = "mode_team", .seed = 7081},
                   Cuts({{50, 2, 39}, {159, 1, 35}, {169, 2, 14}})},
        OnlineCase{"BackInTheirNextTurn",
                   {.clients = 3, .seats = 4, .delay = 0, .mode = "mode_team", .seed = 20323},
                   Cuts({{52, 2, 7}, {55, 1, 23}, {72, 1, 37}})},
        OnlineCase{"ALateWalkOfAPlayerWhoIsBack",
                   {.clients = 2, .seats = 2, .delay = 0.4, .mode = "mode_duel", .seed = 5000210},
                   Cuts({{47, 0, 12}, {186, 0, 22}})},
        OnlineCase{"NobodySitsInTheFirstSeat", {.clients = 2, .seats = 3, .isFirstSeatFree = true}},
        OnlineCase{"OthersActWhileABoardIsBuiltAgain",
                   {.clients = 2, .seats = 2, .delay = 0.08, .mode = "mode_duel", .seed = 760100, .isSeen = true},
                   Cuts({{3, 1, 39}, {47, 0, 47}})},
        OnlineCase{"SomebodyLeavesAsATurnChanges",
                   {.clients = 3, .seats = 4, .delay = 0.4, .mode = "mode_team", .seed = 20167},
                   [](OnlineMatch& m) {
                       m.at(90, [&m] { m.Kill(1); });
                       // From 92 to 109 s only client 0 is connected: client 1 has left and client
                       // 2 is cut.
                       m.at(92, [&m] { m.Cut(2, 17); });
                   }},
        OnlineCase{"TheHostsLineBreaksAgainAndAgainInTheirTurn",
                   {.clients = 2, .seats = 4, .delay = 0, .seed = 2000250},
                   Cuts({{10.5, 0, 1}, {16.1, 0, 1}, {21.7, 0, 1}, {27.3, 0, 1}})},
        OnlineCase{"AGameHangsAsTheMatchBegins",
                   {.clients = 2, .seats = 2, .delay = 0.4, .mode = "mode_duel", .seed = 8000072},
                   [](OnlineMatch& m) { m.at(8.1, [&m] { m.Freeze(1, 36); }); }},
        OnlineCase{"TheHostMissesTheEndAndTheOthersGameHangs",
                   {.clients = 2, .seats = 4, .seed = 39},
                   [](OnlineMatch& m) {
                       // At this moment the relay hasn't received the event yet. The cut takes the
                       // line away, so Deliver drops the GameOver too, and the relay doesn't get
                       // it from this client. With two clients, 1 - who is the other one; it
                       // stands still for 16 s of the 40.
                       m.as("GameOver", 1, OnlineMatch::Moment::said, [&m](std::size_t who) {
                           m.Cut(who, 40);
                           m.Freeze(1 - who, 16);
                       });
                   }},
        // No client may begin alone, with a board of its own.
        OnlineCase{"LinesBreakAgainWhileTheBoardIsBuiltAnew",
                   {.clients = 3, .seats = 4, .delay = 0.08},
                   [](OnlineMatch& m) {
                       m.at(4, [&m] { m.Cut(0, 10); });
                       // The first cut is over at 14 s. Then two lines break together until 38 s,
                       // and client 2 is alone for 20 s.
                       m.at(18, [&m] {
                           m.Cut(0, 20);
                           m.Cut(1, 20);
                       });
                   }}),
    [](const auto& i) { return std::string(i.param.name); });

// Four of the same hero, who use everything it can do. HEROES=20 plays that many matches with each hero, instead of one with the last;
// FIRST=7 MATCH=16 plays only this one of that hero.
TEST(HeroMatches, AreTheSameForEverybody) {
    const int count = std::getenv("HEROES") ? std::atoi(std::getenv("HEROES")) : 0;
    const char *first = std::getenv("FIRST"), *only = std::getenv("MATCH");
    // With neither variable only hero 13 plays. HEROES=20 begins at hero 0; FIRST=7 without HEROES
    // plays one match with each hero from 7 to 13.
    for (int hero = first ? std::atoi(first) : count ? 0 : 13; hero < 14; ++hero)
        for (int i = only ? std::atoi(only) : 0, end = only ? i + 1 : std::max(count, 1); i < end; ++i) {
            SCOPED_TRACE("cha_" + std::to_string(hero) + ", match " + std::to_string(i));
            OnlineMatch match({.clients = 4,
                               .seats = 4,
                               .delay = i % 2 ? 0.4 : 0.08,
                               .seed = std::uint64_t(i + 1),
                               .hero = "cha_" + std::to_string(hero)});
            CutLines(match, i, 4);
            // The result isn't checked on purpose of the limit: a match may still be going on
            // after 400 s, and only has to be the same for everybody until then.
            match.Play(400);
            EXPECT_EQ(match.difference, "");
            // Four clients give three comparisons in a full turn, so more than 60 take at least 21
            // turns. With CUTS the notes of those who were away are left out, and the number says
            // little.
            if (!std::getenv("CUTS")) {
                EXPECT_GT(match.comparedTurns, 60);
            }
            if (only) return;
        }
}

// ISLAND=traps MATCHES=100 plays among traps; ISLAND=weather with an activity every third turn, a host that leaves
// and a guest that comes back.
TEST(BusyIslands, AreTheSameForEverybody) {
    const char *island = std::getenv("ISLAND"), *count = std::getenv("MATCHES"), *first = std::getenv("FIRST");
    if (!island || !count) {
        GTEST_SKIP() << "ISLAND and MATCHES say what, and how often";
    }
    // Compared as a string, since two char pointers would only compare addresses.
    const bool isWeather = island == std::string("weather");
    int turns = 0;
    for (int i = first ? std::atoi(first) : 1, end = i + std::atoi(count); i < end; ++i) {
        OnlineMatch match({.clients = 4,
                           .seats = 4,
                           .delay = std::array{0., 0.08, 0.2, 0.4}[std::size_t(i) % 4],
                           .seed = std::uint64_t(i),
                           .island = island});
        CutLines(match, i, 4);
        // In odd matches the host leaves between 30 and 119 s. Match 13: 13 * 7 % 90 is 1, so at
        // 31 s.
        if (isWeather && i % 2) match.at(30 + i * 7 % 90, [&match] { match.Kill(0); });
        // Two of three matches cut client 1, at 20 to 99 s and for 5 to 34 s. Match 13: at 20 +
        // 143 % 80 = 83 s, for 18 s. In matches such as this one, both happen.
        if (isWeather && i % 3) match.at(20 + i * 11 % 80, [&match, i] { match.Cut(1, 5 + i % 30); });
        EXPECT_TRUE(match.Play()) << "match " << i << " hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "") << "match " << i;
        turns += match.turn;
    }
    // The last turn of each match, added up, shows how much was really played.
    std::cout << turns << " turns\n";
}

// Every card can be found, including the heroes' own actions. CARDS=200 plays that many matches, FIRST=21 begins there.
TEST(CardMatches, AreTheSameForEverybody) {
    const char *count = std::getenv("CARDS"), *first = std::getenv("FIRST");
    const double delays[] = {0.08, 0.4, 0.2};
    for (int i = first ? std::atoi(first) : 1, end = i + (count ? std::atoi(count) : 1); i < end; ++i) {
        SCOPED_TRACE("match " + std::to_string(i));
        // The three delays take turns with the number of the match, so FIRST=21 repeats match 21
        // with its delay of 0.08 s as well as its seed.
        OnlineMatch match({.clients = 4, .seats = 4, .delay = delays[i % 3], .seed = std::uint64_t(i), .isEveryCard = true});
        CutLines(match, i, 4);
        EXPECT_TRUE(match.Play()) << "match " << i << " hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "") << "match " << i;
        // No winner at all is accepted here, for instance when those who could have reported one
        // have left. Two different ones are not.
        EXPECT_LE(match.winners.size(), 1u);
    }
}

// One of the clients is a changed game that sends anything at all. MATCHES=50 plays that many matches.
TEST(MoleMatches, EndNormallyForHonestPlayers) {
    const char *count = std::getenv("MATCHES"), *first = std::getenv("FIRST");
    int won = 0;
    for (int i = first ? std::atoi(first) : 1, end = i + (count ? std::atoi(count) : 1); i < end; ++i) {
        // The mole is client 1, 2 or 3 in turn and never client 0: in match 1 it is client 2.
        OnlineMatch match({.clients = 4, .seats = 4, .delay = 0.08, .seed = std::uint64_t(i), .mole = 1 + i % 3});
        EXPECT_TRUE(match.Play()) << "match " << i << " hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "") << "match " << i;
        // Hear drops the winner that the mole reports, so this one comes from the others, who have
        // to agree.
        EXPECT_EQ(match.winners.size(), 1u) << "match " << i;
        // Otherwise a match that the mole brings to an early end would pass all the checks above.
        EXPECT_GT(match.turn, 4) << "match " << i << " ends too soon";
        // Only counted for the line printed at the end: the mole may win without failing the test.
        won += match.winners.contains(1 + i % 3);
    }
    std::cout << "matches won by the changed game: " << won << '\n';
}

TEST(MoleMatches, BeginWithoutAPlayerWhoNeverBuildsTheBoard) {
    for (const std::int32_t mole : {0, 1}) {  // the host, and a guest
        SCOPED_TRACE(mole);
        OnlineMatch match({.clients = 3, .seats = 4, .delay = 0.08, .mole = mole, .isMoleUnready = true});
        // Play doesn't wait for the mole to be done, so this only holds if the two others get to
        // the end.
        EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "");
    }
}

// The host leaves at any moment while the island is built: those who stay have the same one.
TEST(OnlineMatch, GoesOnWithoutItsHostFromTheFirstSecond) {
    const double step = std::getenv("STEP") ? std::atof(std::getenv("STEP")) : 4;
    // With the usual step the host leaves after 1, 5, 9 and 13 s, each time with another seed, 100
    // to 1300. STEP=0.5 makes it 30 matches; it has to be above zero for the loop to end.
    for (double leaves = 1; leaves < 16; leaves += step) {
        OnlineMatch match({.clients = 3, .seats = 4, .delay = 0.08, .seed = std::uint64_t(leaves * 100)});
        match.at(leaves, [&] { match.Kill(0); });
        EXPECT_TRUE(match.Play()) << "left after " << leaves << " s, hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "") << "left after " << leaves << " s";
    }
}

// Here a turn begins a little later than on the host, whose bot has finished it by then.
TEST(OnlineMatch, NobodyHasToTakeOverTheHostsMatch) {
    for (const std::uint64_t seed : {4, 13}) {
        OnlineMatch match({.clients = 3, .seats = 4, .delay = 0.08, .mode = "mode_team", .seed = seed, .isSeen = seed == 13});
        EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
        // Stricter than comparing notes: a state that was put right between two turns gives equal
        // notes and shows only here.
        EXPECT_EQ(match.takenOver, "");
    }
}

// Nobody had received the end of that turn, and the next host leaves before ending it.
TEST(OnlineMatch, EndsABotsTurnInWhichTheHostsLineBroke) {
    OnlineMatch match({.clients = 2, .seats = 4, .delay = 0.08, .seed = 700518, .isSeen = true});
    // Client 0 is back at 33 s and has 11 s until the other one leaves. From 44 s on it is alone,
    // with nobody to compare its notes with, so reaching the end is what counts.
    match.at(30, [&] { match.Cut(0, 3); });
    match.at(44, [&] { match.Kill(1); });
    EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
    EXPECT_EQ(match.difference, "");
}

TEST(OnlineMatch, TheNextHostGoesOnWithABotsTurn) {
    for (const double later : {1., 2., 3., 4., 5.}) {
        OnlineMatch match({.clients = 2, .seats = 4});
        // The third "Next" has reached the relay when this runs, and the host quits 1 to 5 s after
        // it. That tries different points of the turn that follows.
        match.as("Next", 3, OnlineMatch::Moment::heard, [&](auto) { match.at(match.time + later, [&] { match.Quit(0); }); });
        EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "");
        // Play alone would accept a long pause as long as the match ends. This limits the time
        // without a new turn to less than 18 s.
        EXPECT_LT(match.longestWait, 18) << "after " << later << " s";
    }
}

// Otherwise that player would come back without a match and become the host, and nobody would play for the bots.
TEST(OnlineMatch, GoesOnWithoutAPlayerWhoLeftWhileDisconnected) {
    OnlineMatch match({.clients = 2, .seats = 4});
    match.at(13, [&] { match.Freeze(1, 40); });
    // Client 1 stands still from 13 to 53 s. Quit looks only at cuts, so it is accepted now, but
    // the client can act on it only when it runs again.
    match.at(42, [&] { match.Quit(1); });
    // By now client 1 has left the match, and client 0 is away until 70 s. The match has to wait
    // for client 0 and go on with it.
    match.at(60, [&] { match.Cut(0, 10); });
    EXPECT_TRUE(match.Play()) << "hangs at turn " << match.turn;
    EXPECT_EQ(match.difference, "");
}

// Buffs run out as a turn passes: without this, they would be removed again and again.
TEST(RoomQueue, PlayersWhoHaveLeftStillSeeTheirOwnChanges) {
    online::RelayLink link({});
    RoomQueue queue(link);
    queue.Remember({});
    queue.Show("turn", 3);
    const online::Value* shown = queue.Read("turn", GetStyle::RealTime);
    // The value is read through this pointer next, so the test has to stop if there is none.
    ASSERT_TRUE(shown);
    EXPECT_EQ(*shown, online::Value(3));
}

// A longer run, with broken connections: MATCHES=300 CUTS=2 build/test/tests/test_match --gtest_filter=OnlineMatch.*
TEST(OnlineMatch, IsTheSameForManySeeds) {
    const char* count = std::getenv("MATCHES");
    if (!count) {
        GTEST_SKIP() << "MATCHES says how many";
    }
    const char* const modes[] = {"mode_ffa", "mode_team", "mode_duel"};
    const double delays[] = {0, 0.08, 0.4};
    const char* first = std::getenv("FIRST");
    for (int i = first ? std::atoi(first) : 1, end = i + std::atoi(count); i < end; ++i) {
        // The remainder by three picks the mode: 0 is mode_ffa with two clients, 1 is mode_team
        // with three, 2 is a duel with two clients and two seats.
        const bool isDuel = i % 3 == 2;
        // Mode, delay and pictures change at different paces, every match, every 3 and every 9, so
        // 18 matches in a row go through all combinations. Match 13 is mode_team with three
        // clients, 0.08 s and pictures.
        OnlineMatch match({.clients = isDuel ? 2 : 2 + i % 3,
                           .seats = isDuel ? 2 : 4,
                           .delay = delays[i / 3 % 3],
                           .mode = modes[i % 3],
                           .seed = std::uint64_t(i),
                           .isSeen = i / 9 % 2 == 1});
        // The number of clients has to be the same as above, as it limits which of them can be
        // picked.
        CutLines(match, i, isDuel ? 2 : 2 + i % 3);
        EXPECT_TRUE(match.Play()) << "match " << i << " hangs at turn " << match.turn;
        EXPECT_EQ(match.difference, "") << "match " << i;
        // More patient than the test of the next host, since cuts and departures may fall together
        // here.
        EXPECT_LT(match.longestWait, 45) << "match " << i;
        // A client that was away may well have to take over the host's state when it returns, so
        // this is only expected of undisturbed matches.
        if (!std::getenv("CUTS") && !std::getenv("TROUBLES")) {
            EXPECT_EQ(match.takenOver, "") << "match " << i;
        }
        EXPECT_LE(match.winners.size(), 1u) << "match " << i;
    }
}

}  // namespace
