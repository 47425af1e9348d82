/*
 * Runs the builder on small content folders in a temporary directory and checks what it makes,
 * skips, removes and reports. Most tests use a tiny step, Notes, next to the real PackagesStep:
 * Notes plans one job per text, and the resulting assets end up in a package. A counter shared
 * between fixture and step shows how many jobs really ran. Each run creates a new Builder, so
 * whatever it knows of earlier runs must come from the folders. The last two tests give
 * PlainFilesStep broken files and check where the faults are reported.
 */
#include "builder/Builder.h"

#include <gmock/gmock.h>

#include <atomic>
#include <fstream>

#include "builder/PackagesStep.h"
#include "builder/PlainFilesStep.h"

using namespace builder;
using testing::ElementsAre;

namespace {

// Copies each text of content/notes/ into one asset; a text that holds "bad" is a fault.
class Notes : public Step {
public:
    // The counter belongs to the fixture and must outlive the step. It is atomic, so the count
    // stays right even if jobs run in parallel.
    explicit Notes(std::atomic<int>& m) : made(m) {}
    std::string Name() const override { return "notes"; }
    int Version() const override { return 1; }
    std::vector<Job> Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) override {
        std::vector<Job> jobs;
        for (const std::string& name : content.Names("notes/", ".txt")) {
            const std::string text = content.Read(name);
            // Name and text are captured by value, because the job runs after Plan has returned
            // and its locals are gone.
            jobs.push_back({name, text, [this, name, text]() -> std::vector<engine::PackedAsset> {
                                // Counts before the check for "bad", so a failed job is counted
                                // too.
                                ++made;
                                if (text.find("bad") != text.npos) throw Faults({{name, 1, "bad"}});
                                return {{"Assets/AssetsResources/Editor/AssetsBundle/" + name, text}};
                            }});
        }
        return jobs;
    }

private:
    std::atomic<int>& made;
};

class BuilderTest : public testing::Test {
protected:
    BuilderTest() {
        content.Write("notes/a.txt", "one");
        content.Write("notes/b.txt", "two");
    }
    ~BuilderTest() { std::filesystem::remove_all(top); }
    // Sets made back to zero, so that it holds the jobs of this run alone.
    Report Run() {
        std::vector<std::unique_ptr<Step>> steps;
        steps.push_back(std::make_unique<PackagesStep>());
        steps.push_back(std::make_unique<Notes>(made));
        made = 0;
        return Builder(content, assets, std::move(steps)).Run();
    }
    engine::Package Packed() const { return engine::Package::Open(assets.Path() / "AssetsBundle/notes"); }

    // The process id keeps test processes that run at the same time apart. top has to stay
    // declared before content and assets, which are initialised from it.
    const std::filesystem::path top = std::filesystem::temp_directory_path() / ("builder-test-" + std::to_string(::getpid()));
    const Folder content{top / "content"}, assets{top / "assets"};
    const std::string prefix = "Assets/AssetsResources/Editor/AssetsBundle/notes/";
    std::atomic<int> made = 0;
};

}  // namespace

TEST_F(BuilderTest, BuildsOnlyWhatChanged) {
    Run();
    EXPECT_EQ(made, 2);
    EXPECT_EQ(Packed().Load(prefix + "a.txt"), "one");

    // The report's own count must be zero as well as the one in Notes, so nothing is made again
    // for unchanged content.
    EXPECT_EQ(Run().made, 0);
    EXPECT_EQ(made, 0);

    content.Write("notes/a.txt", "three");
    Run();
    EXPECT_EQ(made, 1);
    EXPECT_EQ(Packed().Load(prefix + "a.txt"), "three");

    // The content stays as it is and only the asset is missing, so just this one job may run.
    assets.Remove(prefix + "b.txt");
    Run();
    EXPECT_EQ(made, 1) << "a lost asset is made again";
}

TEST_F(BuilderTest, WhatLeavesTheContentLeavesTheAssets) {
    Run();
    content.Remove("notes/a.txt");
    Run();
    EXPECT_FALSE(assets.Has(prefix + "a.txt"));
    // The package must lose the entry too, not only the single file.
    EXPECT_EQ(Packed().Entries().size(), 1u);
}

TEST_F(BuilderTest, FaultsAreReportedUntilTheyAreMendedAndTheRestIsBuilt) {
    content.Write("notes/a.txt", "bad");
    // The second run finds the bad text unchanged and must still report it: a failed job may not
    // pass for done. The good note is built in spite of it.
    for (int run = 0; run < 2; ++run) {
        const Report report = Run();
        ASSERT_EQ(report.faults.size(), 1u);
        EXPECT_EQ(report.faults[0].Message(), "notes/a.txt:1: bad");
        EXPECT_TRUE(assets.Has(prefix + "b.txt"));
    }
    content.Write("notes/a.txt", "good");
    EXPECT_TRUE(Run().faults.empty());
}

TEST_F(BuilderTest, TemplatesAndPicturesComeInAsTheyStand) {
    content.Write("ui/page.prefab", "<Node name='page'>\n  <Node name='title'/>\n</Node>");
    content.Write("ui/broken.prefab", "<Node name='page'>\n  <Node name='title'>\n</Node>");
    // The value is missing: the closing brace stands at column 9, where the parser stops.
    content.Write("ui/paints.json", "{\"sun\": }");
    std::vector<std::unique_ptr<Step>> steps;
    steps.push_back(std::make_unique<PlainFilesStep>());
    const Report report = Builder(content, assets, std::move(steps)).Run();
    EXPECT_EQ(assets.Read("ui/page.prefab"), content.Read("ui/page.prefab"));
    ASSERT_EQ(report.faults.size(), 2u);
    EXPECT_THAT(report.faults[0].Message(), testing::StartsWith("ui/broken.prefab:3: "));
    EXPECT_THAT(report.faults[1].Message(), testing::StartsWith("ui/paints.json:1: line:1:9: "));
    EXPECT_FALSE(assets.Has("ui/broken.prefab"));
}

TEST_F(BuilderTest, DamagedMapsAreRefused) {
    // Writes the map over the previous one, builds, and returns the first fault, or an empty text
    // if there is none.
    const auto fault = [&](std::string_view map) {
        content.Write("packages/maps/bay.txt", std::string(map));
        std::vector<std::unique_ptr<Step>> steps;
        steps.push_back(std::make_unique<PlainFilesStep>());
        const Report report = Builder(content, assets, std::move(steps)).Run();
        return report.faults.empty() ? "" : report.faults[0].Message();
    };
    EXPECT_EQ(fault(R"({"information": {"Name": "bay", "X": 9, "Y": 5}})"), "");
    EXPECT_THAT(fault("{\n\"information\": {\"Name\": \"bay\" \"X\": 9}}"), testing::StartsWith("packages/maps/bay.txt:2: "));
    // Well-formed, but the Name has to match the file, which is bay.
    EXPECT_THAT(fault("{\n\"information\": {\"Name\": \"gulf\", \"X\": 9, \"Y\": 5}}"),
                testing::StartsWith("packages/maps/bay.txt:2: its Name"));
    EXPECT_THAT(fault(R"({"information": {"Name": "bay", "X": "nine", "Y": 5}})"), testing::HasSubstr("whole number"));
    EXPECT_THAT(fault(R"({"information": {"Name": "bay", "X": 9, "Y": 2}})"), testing::HasSubstr("3 to 25"));
}
