/*
 * Covers the small helpers: tagged values, loosely typed objects, weighted choice, key search,
 * double taps, node switching, named registries and conversions between formulas and records. Each
 * test builds its own inputs, but tags, the random seed and engine nodes are shared state that the
 * tests set, clear or destroy themselves. A recurring question is what happens to a value that
 * doesn't fit: some helpers return a default, others throw, and a formula passed to a record
 * leaves the odd part out.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Frame.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "foundation/formula/Tag.h"
#include "foundation/tools/BinarySearch.h"
#include "foundation/tools/CakeRandom.h"
#include "foundation/tools/Cal.h"
#include "foundation/tools/DoubleClick.h"
#include "foundation/tools/ObjectDefine.h"
#include "foundation/tools/OpenEyes.h"
#include "foundation/tools/Var.h"
#include "foundation/tools/VariableService.h"

namespace {

using Service::Any;
using Service::Formula;
using Service::Tools::ObjectDefine;

TEST(Tag, KeepsValuesInOrderAlsoAbsentOnes) {
    Service::Tag::Put("turn", 1);
    // An absent value is stored like any other and is then the last one. Passing true skips absent
    // values, so GetLast goes back to 1 and Get returns a single entry.
    Service::Tag::Put("turn", nullptr);
    EXPECT_EQ(*Service::Tag::GetLast("turn", true).Get<int>(), 1);
    EXPECT_TRUE(Service::Tag::GetLast("turn").IsNone());
    EXPECT_EQ(Service::Tag::Get("turn", true).size(), 1u);
    Service::Tag::Clear("turn");
    EXPECT_FALSE(Service::Tag::isHave("turn"));
}

TEST(ObjectDefine, ReadsWhatIsStored) {
    EXPECT_EQ(ObjectDefine(5).Int(), 5);
    // Whole numbers are read by their exact type, so an int is not widened to a long. A double is
    // cut to an int, and a text is parsed.
    EXPECT_THROW(ObjectDefine(5).Long(), std::invalid_argument);
    EXPECT_EQ(ObjectDefine(2.5).Int(), 2);
    EXPECT_EQ(ObjectDefine("12").Int(), 12);
    EXPECT_THROW(ObjectDefine("x").Bool(), std::invalid_argument);
    EXPECT_EQ(ObjectDefine(nullptr).String(), "");
    EXPECT_EQ(ObjectDefine(R"({"a":1})").Formula()["a"].Value, 1);
    // std::uint8_t is not among the types it converts, and such a value gives 0 instead of an
    // exception.
    EXPECT_EQ(ObjectDefine::NumericToDouble(std::uint8_t{5}), 0);
    engine::Node* node = engine::CreateNode("n");
    // The object follows the node's life: once the node is destroyed, it reads as nothing instead
    // of pointing at it.
    const Any held = node;
    EXPECT_EQ(held.GetObject<engine::Node>(), node);
    engine::Destroy(node);
    EXPECT_TRUE(held.IsNone());
}

TEST(CakeRandom, FollowsTheWeightsHoweverSmall) {
    engine::SeedRandom(1);
    std::vector<int> hits(4);
    // The weights add up to 100, so a weight of 0.5 should be drawn about 500 times in 100'000.
    // The spread is about 22, which makes a tolerance of 120 wide enough for any fair seed. A
    // weight of 0 must never be drawn.
    for (int i = 0; i < 100'000; ++i) ++hits[CakeRandom::ChooseRandomIndex({0, 0.5, 99, 0.5})];
    EXPECT_EQ(hits[0], 0);
    EXPECT_NEAR(hits[1], 500, 120);
    EXPECT_NEAR(hits[3], 500, 120);
    EXPECT_EQ(CakeRandom::ChooseRandomIndex({0, 0}), 0u);
    // An empty list also gives 0, which is no valid index there, so a caller has to check for an
    // empty list first.
    EXPECT_EQ(CakeRandom::ChooseRandomIndex({}), 0u);
}

// "a" stands at 0 and at 2, and the lower place is kept. A missing key gives -1.
TEST(BinarySearch, KeepsTheFirstPlaceOfAKey) {
    Service::Tools::BinarySearch index;
    index.Init({"a", "ab", "a"});
    EXPECT_EQ(index.Find("a"), 0);
    EXPECT_EQ(index.Find("ab"), 1);
    EXPECT_EQ(index.Find(""), -1);
}

TEST(DoubleClick, NeedsTwoTapsWithinItsDelay) {
    Service::Tools::DoubleClick taps;
    int doubles = 0;
    // Each pause passes before its tap, so the taps fall at 0, 0.26, 0.40, 0.50 and 0.60 seconds.
    // The callback runs only for a tap that completes a double, which two of the five do.
    for (const double pause : {0., 0.26, 0.14, 0.1, 0.1}) {
        engine::RunFrame(pause);
        taps.OnEnter([&] { ++doubles; });
    }
    EXPECT_EQ(doubles, 2);
}

TEST(OpenEyes, ShowsOneOfItsNodes) {
    engine::Node *a = engine::CreateNode("a"), *b = engine::CreateNode("b");
    Service::Tools::OpenEyes eyes;
    eyes.Content = {{"a", a}, {"b", b}};
    eyes.Open("b");
    EXPECT_FALSE(a->IsActive());
    EXPECT_TRUE(b->IsActive());
    // An unknown name matches no entry, so every node is switched off, the one open until now
    // included.
    eyes.Open("none");
    EXPECT_FALSE(b->IsActive());
    engine::Destroy(a);
    engine::Destroy(b);
}

// Ten items in rows of 4 leave 2 in the last row, so 2 more fill it. A full last row needs 0, not
// another 4.
TEST(Cal, FillsTheLastLineOfAGrid) {
    EXPECT_EQ(Service::Cal::CountOfFill(10, 4), 2);
    EXPECT_EQ(Service::Cal::CountOfFill(8, 4), 0);
}

TEST(Var, RegistriesTakeTheFirstOfANameAndHaveDefaults) {
    Service::Var::Values values;
    values.Add("a", 1);
    // A name may be added twice. After Set, the entry at index 1, which is the second "a", holds
    // 3. An unknown name gives 0 or a default colour.
    values.Add("a", 2);
    values.Set("a", 3);
    EXPECT_EQ(values[std::size_t{1}], 3);
    EXPECT_EQ(values["b"], 0);
    EXPECT_EQ(Service::Var::Colors{}["x"], engine::Color{});

    engine::Node *first = engine::CreateNode("1"), *second = engine::CreateNode("2");
    Service::Var::Transforms places;
    places.Add("a", first);
    places.Add("a", second);
    // Of two entries with one name, the later is removed, and true destroys its node too. The
    // first is still found by name.
    places.Remove("a", true);
    EXPECT_EQ(places["a"], first);
    EXPECT_FALSE(second->IsAlive());
    engine::Destroy(first);
}

TEST(Var, RegistriesAreFieldsOfTemplates) {
    Service::Var::Colors colors;
    // The colour has no alpha part and is read as opaque.
    core::FromJson(R"({"list":[{"name":"hot","color":"#FF0000"}]})", colors);
    EXPECT_EQ(colors["hot"], (engine::Color{1, 0, 0, 1}));
}

// A record with one field of each kind that a formula can fill. FIELDS lists the members that can
// be reached by name, so a new member has to be added there as well.
struct Trap {
    std::int32_t power = 0;
    bool isOpen = false;
    std::string name;
    std::vector<double> steps;
    core::Dict<double> prices;
    std::vector<std::string> words;
    FIELDS(power, isOpen, name, steps, prices, words);
};

TEST(Var, AFormulaFillsTheFieldsOfARecord) {
    Formula f("power", 2.5), steps, prices;
    steps.AddFormula("x", 1);
    steps.AddFormula("y", 2);
    prices.AddFormula("GD", 30);
    prices.AddFormula("SV", "12.5");
    prices.AddFormula("BR", "a few");
    f.AddFormula("isOpen", 1);
    f.AddFormula("name", 12.5);
    // A list takes the values in the order they were added and ignores their names; a dictionary
    // below keeps the names as keys.
    f.AddFormula("steps", steps);
    f.AddFormula("prices", prices);
    f.AddFormula("words", "no list");
    f.AddFormula("unknown", 1);
    Trap trap;
    // Values are converted to each field's type: 2.5 is cut to 2, 1 becomes true, 12.5 becomes a
    // text and the text "12.5" a number. The unknown name and the text given for a list don't
    // throw.
    f.PassToClass(trap);
    EXPECT_EQ(trap.power, 2);
    EXPECT_TRUE(trap.isOpen);
    EXPECT_EQ(trap.name, "12.5");
    EXPECT_THAT(trap.steps, testing::ElementsAre(1, 2));
    EXPECT_EQ(*trap.prices.Find("GD"), 30);
    EXPECT_EQ(*trap.prices.Find("SV"), 12.5);
    EXPECT_FALSE(trap.prices.Find("BR")) << "parts that are not numbers are left out, the others count";
    EXPECT_EQ(Service::Var::GetClass<std::int32_t>(trap, "power"), 2);
    // Setting a single field is stricter than passing a whole formula: a text that is no number
    // throws.
    EXPECT_THROW(Service::Var::ToClass(trap, "power", "many"), std::invalid_argument);
}

TEST(VariableService, ConvertsAndLimits) {
    EXPECT_EQ(VariableService::ToInt("12a"), 0);
    // One unreadable part gives the zero vector as a whole, so "(1,x,3)" doesn't keep its 1 and 3.
    for (const char* wrong : {"abc", "(1,2)", "(1,x,3)", ""}) EXPECT_EQ(VariableService::ToVector3(wrong), engine::Vec3()) << wrong;
    // The second argument is an upper limit: 7 is brought down to 5, and 3 stays.
    EXPECT_EQ(VariableService::Max(7, 5), 5);
    EXPECT_EQ(VariableService::Max(3, 5), 3);
    EXPECT_FALSE(VariableService::IsIndexArrayCount(0, 0));
    // The arguments read as count, then index: index 3 fits into 4 entries, and no index fits into
    // 0.
    EXPECT_TRUE(VariableService::IsIndexArrayCount(4, 3));
    EXPECT_EQ(VariableService::ToFormula(Trap{.power = 4})["power"].Value, 4);
}

TEST(VariableService, CopiesANodeForAWhile) {
    engine::Node *model = engine::CreateNode("spark"), *parent = engine::CreateNode("hand");
    parent->SetLocalScale({2, 2, 2});
    const engine::Ref<engine::Node> copy = VariableService::Create(model, parent, 1);
    EXPECT_EQ(copy->GetParent(), parent);
    // The copy keeps its own local scale under a parent of scale 2, so it appears twice as large
    // instead of being shrunk to make up for it.
    EXPECT_EQ(copy->GetLocalScale(), (engine::Vec3{1, 1, 1}));
    // Three frames of 0.6 seconds pass the copy's lifetime of 1 second. The model itself is left
    // alone and still has to be destroyed.
    for (int i = 0; i < 3; ++i) engine::RunFrame(0.6);
    EXPECT_FALSE(copy);
    engine::Destroy(model);
    engine::Destroy(parent);
}

}  // namespace
