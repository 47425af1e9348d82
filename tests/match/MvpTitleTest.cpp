// Everybody gets a title that fits how they played.
#include <gtest/gtest.h>

#include "match/MatchBench.h"
#include "match/counted/MatchEvent.h"
#include "match/counted/MvpTitle.h"

namespace {

TEST(MvpTitle, FitsWhatWasCounted) {
    MatchBench match;
    struct Case {
        std::vector<std::pair<const char*, double>> counts;
        const char* title;
    };
    // The second and third cases differ by a single hit: 2 give mvp_activist, 3 give mvp_hunter.
    for (const Case& c : std::vector<Case>{
             {{}, "mvp_deep"},  // never seen, never hit
             {{{"unhide", 8}, {"gothit", 5}, {"kill", 1}, {"hit", 2}, {"rampagecount", 10}}, "mvp_activist"},
             {{{"unhide", 8}, {"gothit", 5}, {"kill", 1}, {"hit", 3}, {"rampagecount", 10}}, "mvp_hunter"},
             {{{"unhide", 8}, {"gothit", 5}, {"useability", 2}, {"useaction", 1}}, "mvp_arsenal"},
             {{{"unhide", 8}, {"gothit", 5}, {"shottarget", 3}, {"hitshottarget", 3}}, "mvp_hawkeye"},
             {{{"unhide", 10}, {"kill", 65}, {"rampagecount", 400}}, "mvp_hunter"},  // of equal titles, the earlier one
         }) {
        match.Open("mode_ffa", 4);
        match.FirstTurn();
        MatchEvent::SaveOnce("seatfristdead", 3);
        // Save adds to a count, so only the difference is saved. Had the first turn already
        // counted one "unhide", 7 more would make the 8 that the case asks for.
        for (const auto& [name, amount] : c.counts) MatchEvent::Save(name, amount - MatchEvent::Get(name));
        EXPECT_EQ(MvpTitle::GetMvp(*PlayingData::player)->ID, c.title);
        match.Leave();
    }
}

TEST(MvpTitle, StandsInTheRoomAtTheEnd) {
    MatchBench match;
    match.Open("mode_ffa", 4);
    ASSERT_TRUE(match.PlayToEnd());
    // Here GetMvp looks up what the player's playingInfo holds after a whole match, while the test
    // above lets it choose from the counts. The name tells whose lookup failed.
    for (const PlayingData* player : PlayingData::Ready()) EXPECT_TRUE(MvpTitle::GetMvp(player->playingInfo().mvp())) << player->userName();
}

}  // namespace
