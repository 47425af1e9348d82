/*
 * Puts the saved values and the identity of the machine through restarts, damaged files, a full
 * disk and folders that cannot be written. A restart is played by building another SavedValues on
 * the same file, and damage by writing to the files directly. Values and identity are each kept in
 * a file with a copy beside it, and while one of the two is whole nothing may be lost. Where
 * nothing can be saved, the game has to go on with what it holds in memory and tell the log.
 */
#include "engine/SavedValues.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/Bench.h"
#include "engine/Files.h"

namespace {

using namespace engine;
using testing::HasSubstr;

TEST(SavedValues, AreReadableAtOnceAndAtTheNextStart) {
    Bench bench;
    GetSaved().SetText("name", "Zoë \"Z\"\n");
    GetSaved().SetWhole("level", -7);
    GetSaved().SetReal("volume_bgm", 0.3f);
    GetSaved().SetWhole("gone", 1);
    GetSaved().Delete("gone");
    EXPECT_EQ(GetSaved().GetWhole("level"), -7);
    // Write is not called here; the values have to reach the file while the bench runs.
    bench.Run(4);
    SavedValues next(bench.GetFolder() / "values.json");
    EXPECT_EQ(next.GetText("name"), "Zoë \"Z\"\n");
    EXPECT_EQ(next.GetWhole("level"), -7);
    EXPECT_EQ(next.GetReal("volume_bgm"), 0.3f);
    EXPECT_FALSE(next.Has("gone"));
    EXPECT_EQ(next.GetText("level") + next.GetText("none"), "") << "another kind reads like a missing one";
}

TEST(SavedValues, OfTwoGamesAtOnceDoNotOverwriteEachOther) {
    Bench bench;
    const auto file = bench.GetFolder() / "values.json";
    // Both are opened before the file exists, so neither has read what the other sets. Write has
    // to keep what it finds in the file and still carry out its own deletions; putting out just
    // its own values would lose level or name.
    SavedValues one(file), other(file);
    one.SetWhole("level", 1);
    one.SetWhole("gone", 1);
    one.Write();
    other.SetText("name", "Fox");
    other.Write();
    one.Delete("gone");
    one.Write();
    SavedValues next(file);
    EXPECT_EQ(next.GetWhole("level"), 1);
    EXPECT_EQ(next.GetText("name"), "Fox");
    EXPECT_FALSE(next.Has("gone"));
}

TEST(SavedValues, SurviveDamageToAnyPartOfTheirFile) {
    Bench bench;
    const auto file = bench.GetFolder() / "values.json", copy = bench.GetFolder() / "values.json.copy";
    {
        SavedValues values(file);
        values.SetWhole("level", 3);
        values.SetReal("volume_bgm", 0.3f);
        values.SetText("name", "Zoë");
        values.Write();
    }
    const std::string whole = core::ReadFile(file).value();
    const auto expectAll = [&](const std::string& what) {
        const SavedValues values(file);
        EXPECT_EQ(values.GetWhole("level"), 3) << what;
        EXPECT_EQ(values.GetReal("volume_bgm"), 0.3f) << what;
        EXPECT_EQ(values.GetText("name"), "Zoë") << what;
    };
    for (const auto& damaged : {file, copy}) {
        for (std::size_t at = 0; at < whole.size(); ++at) {
            std::string text = whole;
            // A flipped bit can leave valid JSON with a wrong value, such as a 3 that becomes a 2,
            // so it is not enough that the text can be parsed.
            text[at] ^= 1;
            core::WriteFile(damaged, text);
            expectAll("bit of byte " + std::to_string(at));
        }
        for (const std::size_t length : {std::size_t(0), whole.size() / 2}) {
            core::WriteFile(damaged, whole.substr(0, length));
            expectAll("cut");
        }
        std::filesystem::remove(damaged);
        expectAll("missing");
        // The other file is damaged next, so this one has to be whole again.
        core::WriteFile(damaged, whole);
    }
}

TEST(SavedValues, ADamagedFileIsKeptBesideTheNewOne) {
    Bench bench;
    const auto file = bench.GetFolder() / "values.json", copy = bench.GetFolder() / "values.json.copy";
    // A text that breaks off, valid JSON that is not an object, and nothing at all.
    for (const char* damaged : {R"({"level": 3, "na)", "[1, 2]", ""}) {
        for (const auto& both : {file, copy}) core::WriteFile(both, damaged);
        SavedValues values(file);
        EXPECT_THAT(bench.TakeLog(), HasSubstr("starting with defaults"));
        EXPECT_EQ(values.GetWhole("level"), 0);
        values.SetWhole("level", 1);
        values.Write();
        EXPECT_EQ(SavedValues(file).GetWhole("level"), 1);
    }
    // The number goes up, so the second damaged file does not replace the first.
    EXPECT_EQ(core::ReadFile(file.string() + ".damaged-1"), R"({"level": 3, "na)");
    EXPECT_EQ(core::ReadFile(file.string() + ".damaged-2"), "[1, 2]");
}

TEST(SavedValues, AFullDiskLeavesTheOldFileAndTheGameGoesOn) {
    Bench bench;
    const auto file = bench.GetFolder() / "values.json";
    SavedValues values(file);
    values.SetWhole("level", 1);
    values.Write();

    rlimit before{};
    getrlimit(RLIMIT_FSIZE, &before);
    // A write beyond the limit raises SIGXFSZ, which by default ends the process; when it is
    // ignored, the write fails with an error instead.
    const auto handler = std::signal(SIGXFSZ, SIG_IGN);
    // Only the soft limit is lowered, because a process without privileges could not raise the
    // hard one again.
    const rlimit full{10, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &full);
    values.SetText("story", std::string(100, 'x'));
    values.Write();
    setrlimit(RLIMIT_FSIZE, &before);
    std::signal(SIGXFSZ, handler);

    EXPECT_THAT(bench.TakeLog(), HasSubstr("File too large"));
    EXPECT_EQ(SavedValues(file).GetWhole("level"), 1);
    EXPECT_EQ(ListFiles(bench.GetFolder()).size(), 2u) << "nothing half-written stays";
    // What could not be written stays due, so the story gets to the file without being set again.
    values.Write();
    EXPECT_EQ(SavedValues(file).GetText("story").size(), 100u) << "the next time it is written";
}

TEST(SavedValues, WithoutAFolderToWriteInTheGameStillRuns) {
    Bench bench;
    core::WriteFile(bench.GetFolder() / "blocked", "a file where the folder should be");
    // No folder can be made where a plain file stands, not even by a user with all rights.
    SetDataFolder(bench.GetFolder() / "blocked");
    GetSaved().SetWhole("level", 1);
    bench.Run(2);
    EXPECT_THAT(bench.TakeLog(), HasSubstr("saved values: "));
    EXPECT_EQ(GetSaved().GetWhole("level"), 1);

    const std::string id = GetDevice().id();
    EXPECT_EQ(id.size(), 32u);
    EXPECT_EQ(GetDevice().id(), id) << "the same for this run";
    SetDataFolder(bench.GetFolder());
    // From here on the folder can be written, and the later calls have to give the same id and key
    // as these.
    const std::string kept = GetDevice().id(), secret = GetDevice().secretKey();
    EXPECT_EQ(GetDevice().id(), kept);
    EXPECT_EQ(GetDevice().secretKey(), secret);
    EXPECT_EQ(std::filesystem::status(bench.GetFolder() / "secret").permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST(SavedValues, AMachineIsRecognisedWhateverPartOfItsFileIsDamaged) {
    Bench bench;
    const auto file = bench.GetFolder() / "device", copy = bench.GetFolder() / "device.copy";
    const std::string id = GetDevice().id(), whole = core::ReadFile(file).value();
    for (const auto& damaged : {file, copy}) {
        for (std::size_t at = 0; at < whole.size(); at += 5) {
            std::string text = whole;
            text[at] ^= 1;
            core::WriteFile(damaged, text);
            EXPECT_EQ(GetDevice().id(), id) << at;
            // Asking for the id also repairs the bad file.
            EXPECT_EQ(core::ReadFile(damaged), whole) << "mended";
        }
        for (const std::size_t length : {0, 7, 39}) {
            core::WriteFile(damaged, whole.substr(0, length));
            EXPECT_EQ(GetDevice().id(), id) << length;
        }
        std::filesystem::remove(damaged);
        EXPECT_EQ(GetDevice().id(), id) << "missing";
    }
    EXPECT_THAT(bench.TakeLog(), HasSubstr("device is damaged; it was restored from the other copy"));

    std::filesystem::remove(copy);
    core::WriteFile(file, id);
    EXPECT_EQ(GetDevice().id(), id) << "written by an older game";

    // With both spoilt, there is no whole copy left to restore from.
    for (const auto& both : {file, copy}) core::WriteFile(both, "x" + whole.substr(1));
    EXPECT_NE(GetDevice().id(), id);
    EXPECT_THAT(bench.TakeLog(), HasSubstr("this machine now counts as a new one"));
}

TEST(SavedValues, WhereTheOwnFolderCannotBeWrittenTheyLastUntilTheGameEnds) {
    Bench bench;
    const char* before = std::getenv("XDG_DATA_HOME");
    // The text is copied because setenv may invalidate what getenv returned; later on, before only
    // tells whether the variable was set.
    const std::string home = before ? before : "";
    setenv("XDG_DATA_HOME", "/dev/null/somewhere", 1);
    SetDataFolder({});
    // The variable has to stay changed until the folder has been asked for.
    const auto folder = GetDataFolder();
    before ? setenv("XDG_DATA_HOME", home.c_str(), 1) : unsetenv("XDG_DATA_HOME");

    EXPECT_THAT(bench.TakeLog(), HasSubstr("/dev/null/somewhere/TheZarnik is not writable"));
    EXPECT_EQ(GetDataFolder(), folder) << "the same for this run";
    core::WriteFile(folder / "values.json", R"({"level": 3})");
    EXPECT_EQ(SavedValues(folder / "values.json").GetWhole("level"), 3);
    std::filesystem::remove_all(folder);
    SetDataFolder(bench.GetFolder());
}

}  // namespace
