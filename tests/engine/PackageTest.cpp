/*
 * Writes packages to a temporary file and opens them again, whole, cut short or altered. The cases
 * start from sound, a valid package with three entries, and Save it or a changed form of it.
 * Damage to the structure has to show in Open, damage to the content of an asset only when that
 * asset is loaded.
 */
#include "engine/files/Package.h"

#include <gtest/gtest.h>

#include <fstream>

#include "engine/files/Bytes.h"

using namespace engine;

namespace {

class PackageTest : public testing::Test {
protected:
    // The stream is a temporary, so the file is closed before Save returns and Open sees all of
    // it.
    void Save(std::string_view bytes) { std::ofstream(file, std::ios::binary) << bytes; }
    void TearDown() override { std::filesystem::remove(file); }

    const std::filesystem::path file = std::filesystem::temp_directory_path() / ("package-test-" + std::to_string(::getpid()));
    const std::string sound = WritePackage({{"costume/b.mesh", "bee"}, {"costume/a.json", "{}"}, {"empty.txt", ""}});
};

}  // namespace

TEST_F(PackageTest, KeepsOrderKindAndBytes) {
    Save(sound);
    const Package package = Package::Open(file);
    ASSERT_EQ(package.Entries().size(), 3u);
    EXPECT_EQ(package.Entries()[0].name, "costume/b.mesh");
    EXPECT_EQ(package.Entries()[0].kind, AssetKind::mesh);
    EXPECT_EQ(package.Load("costume/a.json"), "{}");
    EXPECT_EQ(package.Load("empty.txt"), "");
    EXPECT_THROW(package.Load("costume/c.mesh"), BadBytes);
}

TEST_F(PackageTest, GoesOnWhenAnotherGameRemovesTheFile) {
    Save(sound);
    const Package package = Package::Open(file);
    std::filesystem::remove(file);
    EXPECT_EQ(package.Load("costume/b.mesh"), "bee");
}

TEST_F(PackageTest, CutOrForeignFilesDoNotOpen) {
    // Nothing has been saved yet, so this is the case of a missing file.
    EXPECT_THROW(Package::Open(file), BadBytes);
    for (std::size_t size = 0; size < sound.size(); ++size) {
        Save(sound.substr(0, size));
        EXPECT_THROW(Package::Open(file), BadBytes) << size;
    }
}

TEST_F(PackageTest, ADamagedAssetIsNotHandedOut) {
    std::string damaged = sound;
    // Only content changes, bee to fee; names and sizes stay right, so the package still opens.
    damaged[damaged.find("bee")] = 'f';
    Save(damaged);
    const Package package = Package::Open(file);
    EXPECT_THROW(package.Load("costume/b.mesh"), BadBytes);
    EXPECT_EQ(package.Load("costume/a.json"), "{}");
}

TEST_F(PackageTest, NamesNeverLeaveThePackage) {
    for (const char* name : {"", "/etc/passwd", "../a.txt", "a/../../b.txt", "a//b", "a/", "c:\\a", "a\nb"})
        EXPECT_THROW(WritePackage({{name, ""}}), BadBytes) << name;
    std::string forged = sound;
    // The new name has 9 bytes like the old one, and the next has 14 for 14, so everything behind
    // it keeps its place.
    forged.replace(forged.find("costume/b"), 9, "../../abc");
    Save(forged);
    EXPECT_THROW(Package::Open(file), BadBytes);
    forged.replace(forged.find("../../abc.mesh"), 14, "costume/a.json");
    Save(forged);
    EXPECT_THROW(Package::Open(file), BadBytes) << "the same name twice";
}
