/*
 * Checks the small language that selects rooms: comparisons joined by AND are matched against a
 * room's properties through a lookup by name, and a text outside the language makes the
 * constructor throw.
 */
#include "services/relay/Filter.h"

#include <gtest/gtest.h>

namespace {

using services::relay::Filter;

TEST(Filter, MatchesARoomsColumns) {
    wire::Properties room;
    for (const wire::Change& c : wire::Changes{{"C0", 12}, {"C1", "Public"}, {"C2", wire::Value()}, {"C4", std::int64_t(-200)}})
        room.Set(c);
    // C2 gets an empty value and C3 none, and neither matches a number. BETWEEN includes both
    // ends, so -200 passes as the lower and as the upper one.
    const struct { const char* filter; bool matches; } cases[] = {
        {"", true},
        {"C1 = 'Public'", true},
        {"C1 = 'public'", false},
        {"C0 = 12", true},
        {"C0 = '12'", false},
        {"C1 <= 5", false},
        {"C0 <= 12", true},
        {"C0 <= 11", false},
        {"C4 BETWEEN -200 AND 1800", true},
        {"C4 BETWEEN -1800 AND -200", true},
        {"C4 BETWEEN -199 AND 1800", false},
        {"C2 = 0", false},
        {"C3 <= 100", false},
        {"C1 = 'Public' AND C0 <= 12 AND C4 BETWEEN -300 AND 300", true},
        {"C1 = 'Public' AND C0 <= 11 AND C4 BETWEEN -300 AND 300", false},
    };
    for (const auto& c : cases)
        EXPECT_EQ(Filter(c.filter).Matches([&](std::string_view name) { return room.Find(name); }), c.matches) << c.filter;
}

TEST(Filter, AnythingElseIsRefused) {
    // The long number has 20 digits, more than 64 bits hold.
    for (const char* text : {"C6 = 1", "C0", "C0 =", "C0 = 'x", "C0 > 1", "C0 = 1 OR C1 = 2", "C0 = 1 AND", "C0 = 1; DELETE",
                             "C0 BETWEEN 1", "C0 = 99999999999999999999", "name = 'x'"})
        EXPECT_THROW(Filter{text}, std::invalid_argument) << text;
}

}  // namespace
