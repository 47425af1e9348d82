/*
 * Pins down the text helpers: cropping between delimiters, cleaning a line for display, comma
 * lists, parsing, telling JSON from plain text, e-mail forms, random keys, scrambling and short
 * sums of money. They fail in two ways that callers must keep apart: Parse and ToEnum return a
 * fallback, while the cropping and vector functions throw. Nearly everything works on values
 * alone; the test that writes a node's place as text creates engine nodes and has to destroy them
 * itself.
 */
#include "foundation/text/String.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/Scene.h"
#include "foundation/text/CommaList.h"
#include "foundation/text/Crop.h"
#include "foundation/text/JsonText.h"
#include "foundation/text/Parse.h"
#include "foundation/text/PlainLine.h"
#include "foundation/text/StringArray.h"
#include "foundation/text/UniKey.h"
#include "foundation/text/function_string.h"

namespace {

using namespace Service::String;
using testing::ElementsAre;
using datatype = Service::FormulaData::datatype;

TEST(Crop, TakesWhatStandsBetweenDelimiters) {
    EXPECT_EQ(strCropValue("(1,2,3)", "(", ")"), "1,2,3");
    // The crop runs from the first opening mark to the last closing one, so an inner "]" stays in
    // the result. Text without the marks comes back whole.
    EXPECT_EQ(strCropValue("a[b]c]d", "[", "]"), "b]c");
    EXPECT_EQ(strCropValue("plain", "(", ")"), "plain");
    // With the same mark on both sides and only one present, opening and closing would be the same
    // character, which throws.
    EXPECT_THROW(strCropValue("it's", "'", "'"), std::out_of_range);
    EXPECT_EQ(strCropRemove("x#<btn#go#btn>#y", "#<btn#", "#btn>#"), "xy");
    EXPECT_THAT(strCropValues("a[b]c[d]e", "[", "]"), ElementsAre("b", "d"));
    EXPECT_THAT(strCropValues("x='a',y='b'", "'", "'"), ElementsAre("a", "b"));
    EXPECT_THAT(strCropValues("[][x]", "[", "]"), ElementsAre("", "x"));
    // Here each opening mark is paired with the next closing one: the second "[" becomes content,
    // and the "c]" left over is ignored.
    EXPECT_THAT(strCropValues("[a[b]c]", "[", "]"), ElementsAre("a[b"));
    EXPECT_THROW(strCropValues("]a[b", "[", "]"), std::out_of_range);
    // The innermost pair is found first, at 3 and 5. strCropValuesFormat then takes "c" out and
    // goes on with what is left, "bd".
    EXPECT_EQ(indexOfCrop("a(b(c)d)", '(', ')'), (CropIndexes{3, 5}));
    EXPECT_THAT(strCropValuesFormat("a(b(c)d)", '(', ')'), ElementsAre("c", "bd"));
}

TEST(PlainLine, ShowsOnlyWhatCanBeRead) {
    EXPECT_EQ(PlainLine("สวัสดี [b]\"Fox\"[/b] \\o/", 40), "สวัสดี [b]\"Fox\"[/b] \\o/");
    // Line breaks, tabs and the delete character each become one space. The direction and
    // zero-width marks in the next case vanish without leaving one.
    EXPECT_EQ(PlainLine("a\nb\tc\x7F", 40), "a b c ");
    EXPECT_EQ(PlainLine("\u202Exof\u202C \u200Bx\uFEFF", 40), "xof x") << "nothing turns the line around";
    EXPECT_EQ(PlainLine(std::string(5'000'000, 'm'), 3), "mmm");
    // The limit counts characters, not bytes: each of these takes three bytes in UTF-8, and three
    // whole ones remain.
    EXPECT_EQ(PlainLine("小岛小岛", 3), "小岛小");
}

TEST(CommaList, JoinsWithoutALeadingComma) {
    EXPECT_EQ(ContentCommaValidate("a,b,a"), "a,b");
    EXPECT_EQ(ContentCommaValidate(",a,a"), "a");
    // Later duplicates and commas at either end go, but an empty entry in the middle is kept.
    EXPECT_EQ(ContentCommaValidate("a,,b,"), "a,,b");
    // With true, a value already in the list is not added again.
    EXPECT_EQ(AddCommarString("b", "a,b", true), "a,b");
    EXPECT_EQ(AddCommarString("b", "", false), "b");
    EXPECT_EQ(DesCommarString("b", "a,b,c", false), "a,c");
    EXPECT_THAT(CommarStringToList("a,,b"), ElementsAre("a", "", "b"));
    // An empty text is a list of nothing, not a list with one empty entry.
    EXPECT_THAT(CommarStringToList(""), ElementsAre());
}

// The fallback's type decides what is read. 5000000000 fits std::int64_t but not int, so the
// second call gives its fallback. A fraction is not cut to fit an int either: "1.5" gives 7.
TEST(Parse, GivesTheFallbackForWhatCannotBeRead) {
    EXPECT_EQ(Parse("5000000000", std::int64_t{}), 5000000000);
    EXPECT_EQ(Parse("5000000000", 0), 0);
    EXPECT_EQ(Parse("1.5", 7), 7);
    EXPECT_EQ(Parse(" -12 ", 0), -12);
    EXPECT_EQ(Parse("1,234.5", 0.), 1234.5);
    EXPECT_EQ(Parse("1e3", 0.f), 1000.f);
    EXPECT_EQ(Parse("nan", 3.), 3);
    EXPECT_TRUE(Parse(" True ", false));
    EXPECT_EQ(ToEnum("vector", datatype::num), datatype::vector);
    EXPECT_EQ(ToEnum("Vector", datatype::num), datatype::num);
    // Digits are taken as the enum's number, so reordering datatype would change what "8" means.
    // Names must match in case.
    EXPECT_EQ(ToEnum("8", datatype::num), datatype::formula);
    EXPECT_EQ(PassStringToVector3("(1,2.5,-3)"), (engine::Vec3{1, 2.5, -3}));
    EXPECT_EQ(PassStringToVector3(""), engine::Vec3{});
    // Too few parts and unreadable parts throw different exceptions. A range is more lenient and
    // reads the "x" as 0.
    EXPECT_THROW(PassStringToVector3("(1,2)"), std::out_of_range);
    EXPECT_THROW(PassStringToVector2("(1,b)"), std::invalid_argument);
    EXPECT_THAT(PassStringToRange("[1/x/3]"), ElementsAre(1, 0, 3));
}

// Braces alone don't make JSON: "{hi}" fails to parse and stays a text, braces included.
TEST(JsonText, ATextInBracesIsATextUnlessItIsJson) {
    EXPECT_EQ(StringType(R"({"a":1})"), datatype::json);
    EXPECT_EQ(StringType("{hi}"), datatype::str);
    EXPECT_EQ(StringType("1e3"), datatype::num);
    EXPECT_EQ(StringType("true"), datatype::bol);
    EXPECT_EQ(StringType(""), datatype::none);
    EXPECT_EQ(*StringToObject("{hi}").Get<std::string>(), "{hi}");
    EXPECT_TRUE(Json::isJson(R"( {"a":1} )", true));
    // With false, isJson judges by the braces only; with true it parses as well and throws when
    // that fails.
    EXPECT_TRUE(Json::isJson("{not json}", false));
    EXPECT_THROW(Json::isJson("{not json}", true), std::runtime_error);
}

// One "@" is needed, with a name before it and a domain after it that has a dot and no empty
// piece. In "a.b@c" the dot is on the wrong side.
TEST(Email, NeedsANameAndADomain) {
    for (const char* good : {"a@b.c", "mira.k@mail.example.org", "li-wei_2+games@my-mail.cn"}) EXPECT_TRUE(isEmailValidate(good)) << good;
    for (const char* bad : {"", "a", "a@b", "@b.c", "a@.c", "a@b.", "a.b@c", "a@b@c.d", "a b@c.d", "a@b..c"})
        EXPECT_FALSE(isEmailValidate(bad)) << bad;
}

TEST(UniKey, KeysHaveTheirForms) {
    // The number passed sets how many letters or trailing characters the key has. A length of 0
    // gives an empty text, without the prefix.
    EXPECT_THAT(IUnikey("I", 4), testing::MatchesRegex("I-[0-9]+-[A-Z][A-Z][A-Z][A-Z]-[0-9]+"));
    EXPECT_THAT(RandomUniKey(3, true), testing::MatchesRegex("unikey_r_[0-9]+d_[0-9]+c_..."));
    EXPECT_EQ(RandomUniKey(0, false), "");
}

// Scrambling shifts characters, and the opposite shift undoes it. The accents and the emoji take
// several bytes each, so a round trip that broke them apart would show. "a" has the code 97, so a
// shift of -1000 would fall below zero and throws.
TEST(String, ScramblesAndBack) {
    const std::string text = "Héllo, wörld 😀 0123456789";
    for (const auto type : {EncodeStringType::linear, EncodeStringType::curve}) {
        EXPECT_NE(EncodeString(text, 5, type), text);
        EXPECT_EQ(EncodeString(EncodeString(text, 5, type), -5, type), text);
    }
    EXPECT_THROW(EncodeString("a", -1000, EncodeStringType::linear), std::invalid_argument);
    EXPECT_EQ(ComputeSha256Hash("abc"), "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

// The text holds three groups parted by slashes, with position first and scale last. All three are
// required: a text with two throws.
TEST(Parse, ANodesPlaceTravelsAsText) {
    engine::Node *a = engine::CreateNode("a"), *b = engine::CreateNode("b");
    a->SetLocalPosition({1, 2.5, -3});
    a->SetLocalScale({2, 2, 2});
    EXPECT_EQ(TransformToString(*a), "(1,2.5,-3)/(0,0,0)/(2,2,2)");
    StringToTransform(TransformToString(*a), *b);
    EXPECT_EQ(b->GetMatrix(), a->GetMatrix());
    EXPECT_THROW(StringToTransform("(1,2,3)/(1,2,3)", *b), std::out_of_range);
    engine::Destroy(a);
    engine::Destroy(b);
}

// An exact thousand drops its decimals ("1 K"), while 1500 keeps them. B is the largest unit, so
// 1.5 million million becomes 1500.0 B. Numbers below the optional third argument are written in
// full with commas, as with 1234 under 10000.
TEST(Money, IsShortAndNeverWrongByAThousand) {
    struct Case {
        std::uint64_t number;
        int decimals;
        const char* text;
    };
    for (const Case& c : {Case{999, 2, "999"},
                          {1000, 0, "1 K"},
                          {1500, 2, "1.50 K"},
                          {1000, 2, "1 K"},
                          {12345, 1, "12.3 K"},
                          {2'500'000'000, 1, "2.5 B"},
                          {1'000'000, 3, "1.000 M"},
                          {1'500'000'000'000, 1, "1500.0 B"}})
        EXPECT_EQ(function_string::NumberConvertToCashString(c.number, c.decimals), c.text);
    EXPECT_EQ(function_string::NumberConvertToCashString(1234, 0, 10000), "1,234");
}

// The first pair of brackets encloses the whole list, the second each member. The number after a
// member repeats it, which is why "b" appears twice.
TEST(StringArray, WrapsItsMembers) {
    StringArray list(StringArray::Brackets::SquareBrackets, StringArray::Brackets::Message);
    list.AddMemeber("a");
    list.AddMemeber("b", 2);
    EXPECT_EQ(list.GetString(), R"(["a","b","b"])");
}

}  // namespace
