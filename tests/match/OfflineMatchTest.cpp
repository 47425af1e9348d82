// Whole matches, from the bare board to the winner.
//
//     MATCHES=300 FIRST=1 build/test/tests/test_match --gtest_filter=OfflineMatch.*     plays more of them
//     NOTES=1 ...                                                                     and tells each turn
#include <gmock/gmock.h>

#include <optional>
#include <set>

#include "EveryAction.h"
#include "MatchBench.h"
#include "foundation/time/Timmer.h"
#include "match/event/PlayerEventManager.h"
#include "match/relay/Reconnect.h"

namespace {

// Only a variable that isn't set gives the usual number. An empty one, or text that doesn't begin
// with a number, gives 0, so MATCHES= plays nothing.
std::int32_t Wanted(const char* name, std::int32_t usual) {
    const char* text = std::getenv(name);
    return text ? std::atoi(text) : usual;
}

struct Told {
    std::string notes, last;
    std::int32_t turns = 0;
    bool isOver = false;
};

// Plays one match and collects the note of each turn. It stops when the match is over, when a turn
// doesn't come, or after turn 399, so a match that never ends becomes a failed expectation and not
// an endless test.
Told Play(MatchBench& match, const std::string& mode, std::uint64_t seed) {
    Told told;
    match.Open(mode, PlayModeData::GetPlayModeData(mode)->MaxPlayer, seed);
    match.FirstTurn();
    for (std::int32_t turn = 1; turn < 400 && !match.IsOver(); ++turn) {
        if (!match.WaitForTurn(turn)) break;
        told.last = MatchBench::Note();
        told.notes += told.last;
        told.turns = turn;
        if (std::getenv("NOTES")) std::cout << told.last;
    }
    // Asked before Leave, while this match is still the open one.
    told.isOver = match.IsOver();
    match.Leave();
    return told;
}

TEST(OfflineMatch, EveryPlayerHasTheirOwnBlockAndName) {
    MatchBench match;
    match.Open("mode_ffa", 4);
    match.FirstTurn();
    // Sets drop duplicates, so four entries for four players mean that no two share a name or a
    // block.
    std::set<std::string> names;
    std::set<BlockObj*> blocks;
    for (const PlayingData* player : PlayingData::Ready()) {
        names.insert(player->userName());
        blocks.insert(player->block());
    }
    EXPECT_EQ(names.size(), 4u);
    EXPECT_EQ(blocks.size(), 4u);
    // One missing block would still count as an entry of its own, so the size alone wouldn't show
    // it.
    EXPECT_EQ(blocks.count(nullptr), 0u);
}

TEST(OfflineMatch, EndsWhateverTheDice) {
    MatchBench match;
    const std::int32_t first = Wanted("FIRST", 1), count = Wanted("MATCHES", 30);
    // Every third seed is a duel: seeds 1 to 30 give ten duels and twenty matches of mode_ffa.
    for (std::int32_t seed = first; seed < first + count; ++seed) {
        const std::string mode = seed % 3 == 0 ? "mode_duel" : "mode_ffa";
        const Told told = Play(match, mode, std::uint64_t(seed));
        EXPECT_TRUE(told.isOver) << "seed " << seed << ", " << mode << ", stops at turn " << told.turns << '\n' << told.last;
    }
}

// By what this client sees itself, the match would go on: all are alive here.
TEST(OfflineMatch, ReturningAfterTheEndTakesTheResultFromTheRoom) {
    // Once with a winner, seat 2 by the flag, and once with none, -1.
    for (const std::int32_t winner : {2, -1}) {
        MatchBench match;
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        Service::Formula result("winner", winner);
        result.AddFormula("case_of_win", winner < 0 ? "outofblock" : "flag");
        // The result has to be in the room before the client is told that it missed something,
        // since it is to be taken from there.
        PlayingRoom::Result.Set(result);
        Reconnect::OnMissed();
        match.Turn().TakeRoomsTurn();
        EXPECT_TRUE(match.PlayToEnd(10));
        EXPECT_EQ(match.winner, winner);
    }
}

TEST(OfflineMatch, IsTheSameForTheSameSeed) {
    MatchBench match;
    const std::string once = Play(match, "mode_ffa", 7).notes;
    EXPECT_EQ(once, Play(match, "mode_ffa", 7).notes);
    // Without this, notes that ignore the seed, or are empty, would pass the comparison above.
    EXPECT_NE(once, Play(match, "mode_ffa", 8).notes);

    // As try-matches does: it listens to the events.
    PlayerEventManager::send = [](const std::string&, const std::string& text) { PlayerEventManager::ReturnMessage(text, nullptr); };
    EXPECT_EQ(once, Play(match, "mode_ffa", 7).notes);
    // The handler is shared by the whole program and would otherwise stay for the tests that
    // follow.
    PlayerEventManager::send = {};
}

// Everything that exists between two matches.
struct Remains {
    std::size_t nodes = engine::GetActiveNodes().size(), behaviours = 0, timers = engine::FindAll<AddOn::Timmer>().size(),
                environments = EnvironmentObj::Environments().size(), hooks = 0;
    // Each Remains is a count of the moment it is made: the initializers above run first, then
    // this adds up behaviours and handlers. A handler still registered after its match shows up in
    // hooks.
    Remains() {
        for (const auto& kind : engine::detail::GetBehavioursByKind()) behaviours += kind.size();
        auto& events = TurnBaseManager::customEvent;
        for (const auto* list : {&events.StartFirstTurn, &events.StartTurn, &events.EndTurn, &events.BeginDig, &events.EndDig,
                                 &events.BeginAction, &events.EndAction, &events.BeginWalk, &events.EndWalk, &events.GameOver})
            hooks += list->Functions.size();
    }
    bool operator==(const Remains&) const = default;
    friend void PrintTo(const Remains& r, std::ostream* out) {
        *out << r.nodes << " nodes, " << r.behaviours << " behaviours, " << r.timers << " timers, " << r.environments << " environments, "
             << r.hooks << " hooks";
    }
};

TEST(OfflineMatch, FiftyInARowLeaveNothingBehind) {
    MatchBench match;
    std::optional<Remains> first;
    for (std::int32_t i = 0; i < 50; ++i) {
        match.Open("mode_ffa", 4, std::uint64_t(i));
        match.FirstTurn();
        match.WaitForTurn(i % 6);
        // Matches are left in turns 0 to 5 and 0 to 0.9 s later: match 17 waits for turn 5 and
        // then runs 0.7 s.
        match.bench.Frame(0.1 * (i % 10));  // in the middle of whatever plays
        match.Leave();
        match.bench.Frame();
        // The measure is taken after the first match and not before it, so what is created once
        // and then kept doesn't count as left behind.
        if (!first) first.emplace();
        ASSERT_EQ(Remains(), *first) << "after match " << i;
    }
}

TEST(OfflineMatch, EveryActionEndsWithoutAPicture) {
    MatchBench match;
    EveryAction(match).Play(8);
}

}  // namespace
