/*
 * Tests the rules for joining parties and for being matched, without a server or a network.
 * Parties reports through a callback, and from its events the tests learn a party's id and which
 * sessions were matched. The time of a search is passed in as a number, so pauses of several
 * minutes are tested without waiting.
 */
#include "services/game/realtime/Parties.h"

#include <gmock/gmock.h>

namespace services::game {
namespace {

TEST(Parties, PlayersWhoAskedAndLeftCannotBeAccepted) {
    std::string party;
    Parties parties([&](const std::string&, std::string_view event, const std::string& data) {
        if (event == "party") party = core::Json::Parse(data)["id"].Text();
    });
    // A closed party turns each Join into a request that the leader must accept. With max = 2
    // there is room for one player besides fox.
    parties.Create({"fox", "fox's phone", ""}, {.open = false, .max = 2});
    for (const char* user : {"owl", "mole"}) EXPECT_EQ(parties.Join({user, std::string(user) + "'s phone", ""}, {party}), "");
    parties.Leave("owl's phone");
    // Leaving withdraws the request, so owl can't be pulled into a party after going away. An
    // empty string means success.
    EXPECT_EQ(parties.Accept("fox's phone", {"owl"}), "this player did not ask");
    EXPECT_EQ(parties.Accept("fox's phone", {"mole"}), "");
}

// Two accounts that leave as soon as they are matched would spoil one search after the other.
TEST(Parties, PlayersWhoAreMatchedTooOftenHaveToWait) {
    std::vector<std::string> matched;
    Parties parties([&](const std::string& session, std::string_view event, const std::string&) {
        if (event == "matched") matched.push_back(session);
    });
    const auto isMatched = [&](const std::string& who, const std::string& with, std::chrono::seconds at) {
        matched.clear();
        for (const std::string& user : {who, with}) {
            parties.Create({user, user, ""}, {.open = true, .max = 1});
            parties.EnterMatchmaker({user, user, ""}, {"*", 2, 4}, Parties::Steady(at));
        }
        // Both leave after every try, matched or not, so nobody is still searching when the next
        // pair begins.
        for (const std::string& user : {who, with}) parties.Leave(user);
        return matched.size() == 2;
    };
    using namespace std::chrono_literals;
    EXPECT_TRUE(isMatched("ghost", "fox", 0s));
    // Ghost was matched at 0s. The first pause is still on after 30 seconds and over after 70.
    EXPECT_FALSE(isMatched("ghost", "owl", 30s));
    EXPECT_TRUE(isMatched("ghost", "owl", 70s));
    // Again 70 seconds after ghost's last match, but this time that is too short, because the
    // second pause is longer.
    EXPECT_FALSE(isMatched("ghost", "mole", 140s)) << "it grows";
    EXPECT_TRUE(isMatched("fox", "mole", 200s)) << "fox has played meanwhile";
    EXPECT_FALSE(isMatched("fox", "bear", 230s));
    EXPECT_TRUE(isMatched("fox", "bear", 400s)) << "the pause is forgotten";
    EXPECT_TRUE(isMatched("fox", "lynx", 640s));
}

}  // namespace
}  // namespace services::game
