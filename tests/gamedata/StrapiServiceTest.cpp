/*
 * Checks how the service picks a configuration from the server's list, reports the outcome of the
 * first request and names stored packages. A configuration that fits the build is the starting
 * point, and the cases change one property at a time or serialise it as the server's answer. The
 * bench plays the server, the clock and the log, so an answer arrives only while the bench runs.
 * Settings such as the version and the domain are shared through a singleton and are set before
 * the call that reads them.
 */
#include "gamedata/DeliveryBench.h"

namespace {

using ConfigData = StrapiService::ConfigData;

// Admitted as it stands by version 1.10.0. The spelling differs in case from what the build
// reports, since platform, build type and game platform are compared without regard to it.
ConfigData ForComputers() {
    return {.configName = "computers",
            .enable = true,
            .serverAvailable = true,
            .platform = "standalonewindows",
            .buildType = "Development",
            .gamePlatform = "Steam,master",
            .minVersion = "1.2.0"};
}

using StrapiServiceTest = DeliveryBench;

TEST_F(StrapiServiceTest, AConfigurationAdmitsBuildsOfItsKindAndVersions) {
    ZarnikSetting::Instance().Version = "1.10.0";
    struct Case {
        void (*change)(ConfigData&);
        std::string refusal;  // empty if the build is admitted
    };
    // Versions compare by number, not as text: 1.10.0 passes a minimum of 1.2.0 and exceeds a
    // maximum of 1.9.9. A space after the comma in gamePlatform belongs to the entry, so "Steam,
    // Master" doesn't match Master.
    for (const Case& c :
         {Case{[](ConfigData&) {}, ""}, Case{[](ConfigData& d) { d.enable = false; }, "enable"},
          Case{[](ConfigData& d) { d.platform = "Android"; }, "platform 'StandaloneWindows' != 'Android'"},
          Case{[](ConfigData& d) { d.buildType = "production"; }, "buildType 'development' != 'production'"},
          Case{[](ConfigData& d) { d.gamePlatform = "Steam, Master"; }, "IsGamePlatform 'Master' != 'Steam, Master'"},
          Case{[](ConfigData& d) { d.minVersion = "1.10.1"; }, "min"}, Case{[](ConfigData& d) { d.maxVersion = "1.9.9"; }, "max"},
          Case{[](ConfigData& d) { d.maxVersion = "1.10"; }, ""}}) {
        std::vector<ConfigData> list{ForComputers()};
        c.change(list[0]);
        // Drops what earlier cases logged, so the check below sees this case alone.
        bench.TakeLog();
        // The result points into the list that was passed in, so the list must outlive it.
        EXPECT_EQ(StrapiService::FindAvalible(list) == &list[0], c.refusal.empty()) << c.refusal;
        const std::string log = c.refusal.empty() ? "" : "computers : break version verify : " + c.refusal + "\n";
        EXPECT_THAT(bench.TakeLog(), testing::HasSubstr(log));
    }
}

TEST_F(StrapiServiceTest, EveryAnswerToTheFirstRequestIsDistinguished) {
    ConfigData config = ForComputers();
    config.minVersion = "9.0.0";
    config.meta.storeUrl = "https://store/";
    const std::string tooOld = core::ToJson(std::vector{config});
    config.minVersion = "0.1.0";
    config.files = {{.name = "maps-android-010120241200", .hash = "h", .url = "/uploads/7", .updated_at = "monday"}, {.name = "costume"}};
    struct Case {
        engine::WebAnswer answer;
        bool isReached, isAdmitted;
    };
    for (const Case& c : {Case{{.error = "could not connect"}, false, false}, Case{{.status = 200, .bytes = "<html>"}, false, false},
                          Case{{.status = 200, .bytes = "[]"}, true, false}, Case{{.status = 200, .bytes = tooOld}, true, false},
                          Case{{.status = 200, .bytes = core::ToJson(std::vector{config})}, true, true}}) {
        bench.SetServer([&](const engine::WebRequest& request) {
            EXPECT_EQ(request.address, "http://content/config/configurations");
            return c.answer;
        });
        std::optional<AppVersion> version;
        int calls = 0;
        // The flag tells an unusable answer from a usable list that admits nobody: "[]" is reached
        // without a version, "<html>" is not reached.
        service->on_getgameconfig([&](bool isReached, const std::optional<AppVersion>& v) {
            EXPECT_EQ(isReached, c.isReached) << c.answer.bytes;
            version = v;
            ++calls;
        });
        bench.Run(0.1);
        EXPECT_EQ(calls, 1);
        ASSERT_EQ(version.has_value(), c.isAdmitted) << c.answer.bytes;
        // The service lives through all cases, so those that expect no address stand before those
        // that set one.
        EXPECT_EQ(service->storeUrl,
                  c.answer.bytes == tooOld || c.isAdmitted ? "https://store/" : "");  // the target of the page for old versions
        if (!version) continue;
        ASSERT_EQ(version->AssetsBundles.size(), 2u);
        EXPECT_EQ(version->AssetsBundles[0].BandleName, "maps");
        // The server sends the path /uploads/7, and the service puts its own address in front.
        EXPECT_EQ(version->AssetsBundles[0].Url, "http://content/config/uploads/7");
    }
}

// A common beginning is not enough, as content.example shows, and neither is the address somewhere
// inside a query.
TEST_F(StrapiServiceTest, OnlyAddressesBelowTheServiceAreItsOwn) {
    EXPECT_TRUE(StrapiService::verifypath("http://content/config/uploads/7"));
    EXPECT_FALSE(StrapiService::verifypath("http://content.example/config/uploads/7"));
    EXPECT_FALSE(StrapiService::verifypath("http://else/?http://content/"));
    ZarnikSetting::Instance().BuildData().StrapiDomian = "";
    EXPECT_FALSE(StrapiService::verifypath("/etc/passwd"));
}

// The time is written as month, day, year, hour and minute: 12, 19, 2026, 12, 30. A name without
// dashes is returned whole.
TEST_F(StrapiServiceTest, StoredPackagesAreCalledByNamePlatformAndTime) {
    bench.SetTime("2026-12-19 12:30:00");
    EXPECT_EQ(StrapiService::CreatedBundleName("Database", "Android"), "database-android-121920261230");
    EXPECT_EQ(StrapiService::GetPlatform("database-android-121920261230"), "android");
    EXPECT_EQ(StrapiService::GetBundleName("maps"), "maps");
}

}  // namespace
