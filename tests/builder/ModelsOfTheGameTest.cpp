// The recipes that the game ships with: all can be read, and have the parts that the game finds by name.
#include <gmock/gmock.h>

#include "builder/model/ClipReader.h"
#include "builder/model/ModelReader.h"
#include "ProjectPaths.h"

using namespace builder;

namespace {

// like serves only as a key: its bone and channel choose the curve, and its own values are not
// read. A curve that only one of two clips has can thus be compared with the resting value in the
// other.
float ValueOf(const engine::ClipData& clip, const engine::ClipCurve& like, float time) {
    for (const engine::ClipCurve& curve : clip.curves)
        if (curve.bone == like.bone && curve.channel == like.channel) return curve.At(time);
    return like.channel == engine::ClipChannel::squash ? 1 : 0;  // at rest
}

// The bones whose second pose differs from the first.
std::vector<std::string> Jumps(const engine::ClipData& from, float end, const engine::ClipData& to, float begin) {
    std::vector<std::string> jumps;
    // Both clips are walked, since a bone may be moved by just one of them. A jump in a curve that
    // both have is listed twice, which does no harm where the list has to be empty.
    for (const auto* clip : {&from, &to})
        for (const engine::ClipCurve& curve : clip->curves)
            if (std::abs(ValueOf(from, curve, end) - ValueOf(to, curve, begin)) > 0.001f)
                jumps.push_back(from.name + ' ' + curve.bone + ' ' + std::string(engine::clipChannelNames[std::size_t(curve.channel)]));
    return jumps;
}

class ModelsOfTheGame : public testing::Test {
protected:
    ModelsOfTheGame() {
        const Folder content(std::filesystem::path(PROJECT_FOLDER) / "content");
        // Recipes gathers faults instead of throwing them, so the fixture is built even from a bad
        // file, and CanAllBeRead reports what was found.
        for (const std::string& file : content.Names("models/", ".txt")) recipes.Add(file, content.Read(file));
    }
    // folder is the start of the path below models/, with its slash at the end. Clips are left
    // out, and the pointers lead into recipes, so they must not outlive the fixture.
    std::vector<const Recipe*> In(const std::string& folder) const {
        std::vector<const Recipe*> found;
        for (const auto& [key, recipe] : recipes.All())
            if (recipe.kind == Recipe::Kind::model && recipe.file.starts_with("models/" + folder)) found.push_back(&recipe);
        return found;
    }
    // The layers are read in the order given into one model, such as a critter and then its
    // costume. Faults thrown by Finish become a failure of the test and an empty model, so a loop
    // over many recipes goes on and reports all that are bad.
    Model Read(const std::vector<const Recipe*>& layers) const {
        ModelReader reader(recipes);
        for (const Recipe* layer : layers) reader.Read(*layer);
        try {
            return reader.Finish();
        } catch (const Faults& faults) {
            ADD_FAILURE() << faults.what();
            return {};
        }
    }
    Recipes recipes;
};

template <class List> std::vector<std::string> NamesOf(const List& list) {
    std::vector<std::string> names;
    for (const auto& entry : list) names.push_back(entry.name);
    return names;
}

}  // namespace

TEST_F(ModelsOfTheGame, CanAllBeRead) {
    EXPECT_TRUE(recipes.faults.empty()) << Faults(recipes.faults).what();
    // Critters and costumes are not in this list because the next test reads them; it reads a
    // costume only on top of a critter, whose bones and parts it may need.
    for (const char* folder : {"accessories/", "blocks/", "effects/", "items/", "props/", "weapons/"})
        for (const Recipe* recipe : In(folder)) EXPECT_FALSE(Read({recipe}).parts.empty()) << recipe->name;
}

TEST_F(ModelsOfTheGame, EveryCostumeFitsEveryCritter) {
    for (const Recipe* critter : In("critters/")) {
        EXPECT_THAT(NamesOf(Read({critter}).points),
                    testing::IsSupersetOf({"f_tophead", "f_head", "f_body", "f_weaponleft", "f_weaponright", "f_foot"}))
            << critter->name;
        // The model is not looked at: Read itself fails the test when a costume asks for a bone or
        // a part that this critter does not have.
        for (const Recipe* costume : In("costumes/")) Read({critter, costume});
    }
}

TEST_F(ModelsOfTheGame, AccessoriesHangFromAJointOfTheCritters) {
    // The fox stands for all critters here.
    const std::vector<std::string> joints = NamesOf(Read({recipes.Find(Recipe::Kind::model, "fox")}).points);
    for (const Recipe* accessory : In("accessories/")) {
        const Model model = Read({accessory});
        // An accessory must have exactly one point, whose name says which joint it hangs from. The
        // check has to stop the test, as the next line reads points[0].
        ASSERT_EQ(model.points.size(), 1u) << accessory->name;
        EXPECT_THAT(joints, testing::Contains(model.points[0].name)) << accessory->name;
    }
}

TEST_F(ModelsOfTheGame, EveryStateOfACritterHasItsClip) {
    // A clip may move only bones that the dressed fox has. The costume is read as a second layer,
    // so the list holds its bones as well.
    const std::vector<std::string> bones =
        NamesOf(Read({recipes.Find(Recipe::Kind::model, "fox"), recipes.Find(Recipe::Kind::model, "royal")}).bones);  // with the cape
    for (const char* state : {"idle_main", "idle_0", "idle_1",    "idle_2",    "knife",     "rocket",    "toss",      "baseball",
                              "hidden",    "taunt",  "ability_0", "ability_1", "ability_2", "ability_3", "ability_4", "ability_5",
                              "jump",      "fly",    "hit",       "dead",      "dead_loop", "hello",     "capture",   "dig"}) {
        const Recipe* recipe = recipes.Find(Recipe::Kind::clip, state);
        // A missing clip has to stop the test here, as the next line reads through the pointer.
        ASSERT_TRUE(recipe) << state;
        for (const engine::ClipCurve& curve : ReadClip(*recipe).curves) EXPECT_THAT(bones, testing::Contains(curve.bone)) << state;
    }
}

TEST_F(ModelsOfTheGame, ClipsGoOnWithoutAJumpWhereNothingBlendsThem) {
    const auto read = [&](const char* name) { return ReadClip(*recipes.Find(Recipe::Kind::clip, name)); };
    for (const auto& [key, recipe] : recipes.All()) {
        if (recipe.kind != Recipe::Kind::clip) continue;
        const engine::ClipData clip = ReadClip(recipe);
        // A loop goes from its end straight back to 0, so both poses must agree in each channel to
        // within .001.
        if (clip.isLoop) {
            EXPECT_THAT(Jumps(clip, clip.length, clip, 0), testing::IsEmpty());
        }
    }
    const engine::ClipData dead = read("dead"), flight = read("ability_5");
    EXPECT_THAT(Jumps(dead, dead.length, read("dead_loop"), 0), testing::IsEmpty());
    std::vector<float> loop;
    // Two events named Loop mark a stretch that is repeated within the flight. ReadClip sorts
    // events by time, so loop[1] is the later one, and its pose must match that of loop[0], where
    // the stretch begins again.
    for (const engine::ClipEvent& event : flight.events)
        if (event.method == "Loop") loop.push_back(event.time);
    ASSERT_EQ(loop.size(), 2u);
    EXPECT_THAT(Jumps(flight, loop[1], flight, loop[0]), testing::IsEmpty());
}
