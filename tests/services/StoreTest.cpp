/*
 * Starves the process of file handles while a database store is being written to, then gives them
 * back. The writes have to succeed throughout, and the size of the database file shows when their
 * content has arrived there. The process-wide limit is changed for this, so it must be restored
 * before anything else needs a file.
 */
#include "services/game/storage/Store.h"

#include <sys/resource.h>

#include <future>
#include <thread>

#include "services/TestHost.h"

namespace services::game {
namespace {

// The work goes on, and the log is written into the file once there are handles again.
TEST(Store, OutlivesAShortageOfFileHandles) {
#ifdef __SANITIZE_ADDRESS__
    GTEST_SKIP() << "sanitizers need handles themselves";
#endif
    const auto folder = NewFolder();
    std::filesystem::create_directories(folder);
    const auto file = folder / "game.db";
    {
        // Runs finished callbacks at once, on the thread that reports them. If they were queued
        // for this thread, write would wait forever.
        Store store(file, [](std::function<void()> run) { run(); });
        // Turns the asynchronous Do into a blocking call; a null exception_ptr means that the
        // statement succeeded.
        const auto write = [&](const char* sql) {
            std::promise<std::exception_ptr> end;
            store.Do([sql](Database& db) { db.Run(sql); }, [&](std::exception_ptr error) { end.set_value(error); });
            return end.get_future().get() == nullptr;
        };
        ASSERT_TRUE(write("CREATE TABLE things (bytes BLOB)"));
        rlimit all{};
        ::getrlimit(RLIMIT_NOFILE, &all);
        // dup takes the lowest free number, so every number below it is in use. With that number
        // as the limit, open files keep working but no new one can be opened.
        const int next = ::dup(0);
        ::close(next);
        // The hard limit stays as it was, which allows the soft one to be raised again later.
        const rlimit none{rlim_t(next), all.rlim_max};
        ::setrlimit(RLIMIT_NOFILE, &none);
        for (int i = 0; i < 3; ++i) EXPECT_TRUE(write("INSERT INTO things VALUES (zeroblob(2000000))"));
        std::this_thread::sleep_for(std::chrono::milliseconds(50));
        ::setrlimit(RLIMIT_NOFILE, &all);

        // Small writes give the store occasions to move its log into the file. The three blobs
        // hold 6,000,000 bytes together, so a larger file must contain them. The loop gives up
        // after 100 tries.
        for (int tries = 0; tries < 100 && std::filesystem::file_size(file) < 6'000'000; ++tries) {
            EXPECT_TRUE(write("INSERT INTO things VALUES (zeroblob(1000))"));
            std::this_thread::sleep_for(std::chrono::milliseconds(10));
        }
        EXPECT_GT(std::filesystem::file_size(file), 6'000'000u);
    }
    std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace services::game
