// How a player finds a room, and the options of a new one.
#include <gmock/gmock.h>

#include "MatchBench.h"
#include "match/relay/MatchmakingService.h"

namespace {

TEST(Matchmaking, SearchesRankedMatchesByRank) {
    MatchBench match;
    const auto filter = [](LaunchMode::LaunchType launch, std::int32_t round) {
        const auto ticket = PlayingCompact::Init({.UserID = "me", .NickName = "Mochi", .Lv = 12, .RankExp = 1500}, {}, "mode_ffa",
                                                 JoinType::join, RoomPermission::Public, "", launch);
        return MatchmakingService::sqlFilter(round, *ticket);
    };
    const std::string ranked = "C1 = 'Public' AND C2 = 'COMPETE' AND C5 = 'mode_ffa' AND C0 <= 12 AND C4 BETWEEN ";
    // RankExp 1500 is the middle of both windows: round 3 searches 500 to either side, round 99
    // searches 4000. So the width doesn't grow in proportion to the round, and the lower bound may
    // fall below zero.
    EXPECT_EQ(filter(LaunchMode::LaunchType::COMPETE, 3), ranked + "1000 AND 2000");
    EXPECT_EQ(filter(LaunchMode::LaunchType::COMPETE, 99), ranked + "-2500 AND 5500");
}

TEST(Matchmaking, ARoomForPlayingAgainIsNotListedAndAPrivateOneIs) {
    MatchBench match;
    for (const auto& [permission, isListed] : {std::pair(RoomPermission::Replay, false), std::pair(RoomPermission::Private, true)}) {
        const auto ticket = PlayingCompact::Init({.UserID = "me", .NickName = "Mochi"}, {}, "mode_ffa", JoinType::created, permission, "",
                                                 LaunchMode::LaunchType::CASUAL);
        const auto room = MatchmakingService::OnCreate(*ticket);
        // The options are read through this pointer below, so a missing room has to end the test
        // here.
        ASSERT_TRUE(room);
        EXPECT_EQ(room->isVisible, isListed);
        // The whole name has to match, for both permissions: four capitals followed by two digits,
        // and nothing around them.
        EXPECT_THAT(room->name, testing::MatchesRegex("[A-Z][A-Z][A-Z][A-Z][0-9][0-9]"));
    }
}

}  // namespace
