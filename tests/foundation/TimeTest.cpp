/*
 * Checks the clock that follows the server, countdowns, periods of time and the reading and
 * writing of dates. The fixture replaces the device's clock with a fixed moment that moves on only
 * as frames are run, so the expected stamps are exact. The tests of dates need no clock and
 * compare values directly.
 */
#include "foundation/time/Time.h"

#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/time/GameDateTime.h"

namespace {

using namespace Service::Time;
using Service::DateTime;

DateTime At(std::string_view text) { return DateTimeFromString(text); }

class ServerClock : public testing::Test {
protected:
    // The clock stands half a second past a full second, in a zone 7 hours ahead. UnixTime() gives
    // 1'700'000'000, so the half second is cut off. The destructor frees the clock again for later
    // tests.
    ServerClock() { engine::SetWallClock(1'700'000'000'500, 7 * 3600); }
    ~ServerClock() override { engine::FreeWallClock(); }
};

TEST_F(ServerClock, RunsAheadOfTheDeviceByWhatTheServerSaid) {
    TimeServer clock;
    EXPECT_EQ(clock.UnixTime(), 1'700'000'000);
    // The server is 3600 seconds ahead. The clock keeps that lead while device time goes on, so 2
    // seconds later it reads 3602 past the start. GameDateTime ignores the lead and adds the
    // zone's 7 hours instead. A deadline equal to the present second already counts as over.
    clock.Init(1'700'003'600);
    engine::RunFrame(2);
    EXPECT_EQ(clock.UnixTime(), 1'700'003'602);
    EXPECT_EQ(GameDateTime::DateTimeStamp(), 1'700'000'002 + 7 * 3600);
    EXPECT_TRUE(clock.isTimeOut(1'700'003'602));
}

TEST_F(ServerClock, CountsDownEveryFrameAndEndsOnce) {
    TimeServer clock;
    std::string story;
    engine::Node* node = engine::CreateNode("page");
    clock.CountDown(
        node, UnixTimeStampToDateTime(1'700'000'002), [&](const std::string& left) { story += left + " "; }, [&] { story += "end "; });
    // This target is 4 seconds in the past. The time left is held at zero rather than going
    // negative, and the missing end callback is allowed.
    clock.CountDown(node, UnixTimeStampToDateTime(1'699'999'996), [&](const std::string& left) { story += left + " "; });
    // Five frames run well past the first target, yet "end" is noted once: a finished countdown
    // stops.
    for (int i = 0; i < 5; ++i) engine::RunFrame(1);
    EXPECT_EQ(story, "00:00:01 00:00:00 00:00:00 end ");
    engine::Destroy(node);
}

TEST_F(ServerClock, PeriodsWithoutABoundTakeTheGivenAnswer) {
    // A 0 as start or end means that the bound is missing, and the last argument becomes the
    // answer. In the last case both bounds are the present second, which lies inside: the ends
    // belong to the period.
    EXPECT_TRUE(isInPeriodTime(0, 5, true));
    EXPECT_FALSE(isInPeriodDay(5, 0, false));
    EXPECT_TRUE(isInPeriodTime(TimeServer::master.UnixTime(), TimeServer::master.UnixTime(), false));
}

// Only month and day count, not the year. When the start falls later in the year than the end, the
// period runs across New Year: 20 December to 5 January holds 2 January and 25 December but not 1
// February. A start on 29 February lets 28 February count in a year without a leap day.
TEST(Dates, YearlyPeriodsHoldEveryYearAndAcrossTheNewYear) {
    struct Case {
        const char *start, *end, *now;
        bool holds;
    };
    const Case cases[] = {
        {"2023-12-20", "2024-01-05", "2030-01-02", true},  {"2023-12-20", "2024-01-05", "2030-12-25", true},
        {"2023-12-20", "2024-01-05", "2030-02-01", false}, {"2023-12-20", "2023-01-05", "2030-01-02", true},
        {"2023-12-20", "2023-01-05", "2022-12-25", true},  {"2023-12-20", "2023-01-05", "2022-06-01", false},
        {"2023-12-01", "2023-12-31", "2025-12-31", true},  {"2023-12-01", "2023-12-31", "2025-11-30", false},
        {"2023-01-10", "2024-01-05", "2030-01-20", true},  {"2024-02-29", "2024-03-01", "2025-02-28", true},
    };
    for (const Case& c : cases) {
        const auto day = [](const char* text) { return At(std::string(text) + " 00:00:00"); };
        EXPECT_EQ(isInPeriodDay(day(c.now), day(c.start), day(c.end)), c.holds) << c.start << " to " << c.end << " on " << c.now;
    }
}

// 90061 seconds are 25 hours, 1 minute and 1 second, and the hours are not wrapped into days.
// Smaller units are cut, not rounded: 59 seconds are 0 hours.
TEST(Dates, WatchTextsCountHoursBeyondADay) {
    EXPECT_EQ(UnixTimeStampToWatch(90061, WatchType::HMS), "25:01:01");
    EXPECT_EQ(UnixTimeStampToWatch(90061, WatchType::HM), "25:01");
    EXPECT_EQ(UnixTimeStampToWatch(59, WatchType::H), "00");
    EXPECT_EQ(UnixTimeStampToWatch(0, WatchType::HMSms), "00:00:00:000");
}

TEST(Dates, AreReadStrictlyOrLeniently) {
    EXPECT_EQ(At("2024-02-29 13:05:00").UnixTime(), 1709211900);
    // The strict form wants two digits everywhere, a date that exists, an hour below 24 and the
    // time as well.
    for (const char* wrong : {"2024-2-29 13:05:00", "2023-02-29 13:05:00", "2024-02-29 24:00:00", "2024-02-29", ""})
        EXPECT_THROW(At(wrong), std::invalid_argument) << wrong;
    for (const char* text : {"2024-02-29T13:05:00Z", "02/29/2024 13:05", "2024-02-29 13:05:00.125"})
        EXPECT_EQ(DateTime::Read(text).value_or(DateTime{}), At("2024-02-29 13:05:00")) << text;
    EXPECT_FALSE(DateTime::Read("tomorrow"));
}

}  // namespace
