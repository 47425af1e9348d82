/*
 * Checks that a cache of packages goes to the server only when it has to. The server of the bench
 * notes each transfer and answers with whatever bytes holds at that moment, so the test changes
 * the content by assigning to it. The helper load returns the text of the asset or that of the
 * error.
 */
#include "engine/files/PackageCache.h"

#include <gmock/gmock.h>

#include "engine/Bench.h"
#include "engine/Files.h"

namespace {

using namespace engine;

TEST(PackageCacheTest, AnUnchangedPackageIsFetchedOnceAndAChangedOneReplacesOnlyItself) {
    Bench bench;
    std::vector<std::string> transfers;
    std::string bytes = WritePackage({{"island.txt", "one"}});
    bench.SetServer([&](const WebRequest& request) {
        transfers.push_back(request.address);
        return WebAnswer{.status = 200, .bytes = bytes};
    });
    PackageCache cache(bench.GetFolder() / "packages");
    const auto load = [&](const std::string& name, const char* update) {
        const PackageFetch fetch = cache.Fetch("http://content/" + name, name, VersionOf(update));
        // Even a package that is already on disk is not ready at once; the result comes while the
        // bench runs.
        EXPECT_FALSE(fetch.IsDone());
        EXPECT_TRUE(bench.RunUntil([&] { return fetch.IsDone(); }));
        return fetch.IsOk() ? fetch.GetPackage().Load("island.txt") : fetch.GetError();
    };
    EXPECT_EQ(load("maps", "monday"), "one");
    // The name is not tidied like a path, so this is a second package with its own transfer.
    EXPECT_EQ(load("maps/../maps", "monday"), "one");
    EXPECT_EQ(load("maps", "monday"), "one");
    EXPECT_EQ(transfers.size(), 2u);

    bytes = WritePackage({{"island.txt", "two"}});
    EXPECT_FALSE(cache.Has("maps", VersionOf("friday")));
    cache.Drop("maps");
    EXPECT_FALSE(cache.Has("maps", VersionOf("monday")));
    EXPECT_EQ(load("maps", "friday"), "two");
    // The server would now say two, so one can only come from disk.
    EXPECT_EQ(load("maps/../maps", "monday"), "one");
    EXPECT_EQ(transfers.size(), 3u);

    // One that was damaged on disk is fetched again; a damaged answer is an error and leaves nothing behind.
    for (const auto& file : ListFiles(bench.GetFolder() / "packages")) core::WriteFile(file, "pa");
    EXPECT_EQ(load("maps", "friday"), "two");
    bytes.pop_back();
    EXPECT_THAT(load("maps", "sunday"), testing::HasSubstr("not a valid package"));
    EXPECT_FALSE(cache.Has("maps", VersionOf("sunday")));
    cache.Clear();
    EXPECT_TRUE(ListFiles(bench.GetFolder() / "packages").empty());
}

}  // namespace
