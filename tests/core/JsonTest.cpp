/*
 * Takes records through text and back and checks what the reader refuses. FIELDS and ENUM describe
 * the types once, and FromJson, ToJson and SetField all work from that description. JsonText keeps
 * its piece of text as it is, whereas Json takes it apart. The checks of UTF-8 and of loosely
 * typed fields stand at the end because they share the same types.
 */
#include "core/Json.h"

#include <gtest/gtest.h>

#include "core/Loose.h"
#include "core/Utf8.h"

namespace {

// The values are 0, 5 and 6. The gap lets a test below show that 3 is refused.
ENUM(Status, active, inactive = 5, banned)

struct Line {
    std::string name;
    std::int32_t count = 0;
    FIELDS(name, count);
};
struct Save {
    bool isNew = false;
    std::int64_t stamp = 0;
    double share = 0;
    float speed = 1;
    Status status{};
    // The underscore is there because friend is a C++ keyword; in the text the field is called
    // "friend".
    std::string friend_;
    std::vector<Line> lines;
    core::Dict<std::optional<std::string>> contacts;
    core::Json memo;
    FIELDS(isNew, stamp, share, speed, status, friend_, lines, contacts, memo);
};

TEST(Json, RecordComesBackCharacterForCharacter) {
    // The stamp is just beyond 2^53, so a detour through double would change its last digit. "b"
    // before "a" and "z" before "a" show that keys keep their order instead of being sorted.
    const std::string text = R"({"isNew":true,"stamp":-9007199254740993,"share":80.0,"speed":0.1,"status":5,"friend":"a\"\\\n\u0001ไทย",)"
                             R"("lines":[{"name":"x","count":3}],"contacts":{"b":null,"a":"1"},"memo":{"z":[1,2.5,null,true],"a":{}}})";
    Save save;
    core::FromJson(text, save);
    EXPECT_EQ(save.status, Status::inactive);
    EXPECT_EQ(core::ToJson(save), text);
}

TEST(Json, MistakesNameTheirPlace) {
    // Places count from 1 and point to where the offending value begins: in the second line of the
    // first text, "x" stands in column 22. 3000000000 doesn't fit the 32 bits of count.
    const struct { const char* text; const char* message; } cases[] = {
        {"{\n\"lines\":[{},{\"count\":\"x\"}]}", "save.json:2:22: lines[1].count: expected a number"},
        {R"({"lines":[)", "save.json:1:11: lines[0]: expected '{'"},
        {R"({"isNew":1})", "save.json:1:10: isNew: expected true or false"},
        {R"({"lines":[{"count":3000000000}]})", "save.json:1:20: lines[0].count: the number is too large"},
        {R"({} x)", "save.json:1:4: text after the end"},
    };
    for (const auto& c : cases) {
        Save save;
        try {
            core::FromJson(c.text, save, {.file = "save.json"});
            ADD_FAILURE() << c.text;
        } catch (const std::runtime_error& e) {
            EXPECT_STREQ(e.what(), c.message);
        }
    }
}

struct Parcel {
    core::JsonText content;
    std::int32_t weight = 0;
    FIELDS(content, weight);
};

TEST(Json, TextThatIsOnlyPassedOnStaysUnchanged) {
    // The spaces, the last zero of 1.50 and the escaped letter would all be lost if the content
    // were read and written anew.
    const std::string text = R"({"content":{ "a" : [1.50, "\u00e9"] },"weight":2})";
    Parcel parcel;
    core::FromJson(text, parcel);
    EXPECT_TRUE(parcel.content.IsObject());
    EXPECT_EQ(parcel.weight, 2);
    EXPECT_EQ(core::ToJson(parcel), text);
    // Text that is passed on is still checked: the comma before the bracket is an error.
    EXPECT_THROW(core::FromJson(R"({"content":{"a":[1,]}})", parcel), std::runtime_error);
}

TEST(Json, HostileTextIsRefusedNotFollowed) {
    EXPECT_THROW(core::Json::Parse(std::string(100'000, '[')), std::runtime_error);
    for (const char* text : {"", "{", "\"\\", "\"\\u12", "{\"a\"", "[1,", "nul", "-", "inf", "\"\\ud800"})
        EXPECT_THROW(core::Json::Parse(text), std::runtime_error) << text;
    // The first two escapes are a surrogate pair and make one character. A half without its
    // partner becomes U+FFFD, which is EF BF BD in UTF-8.
    EXPECT_EQ(core::Json::Parse(R"("\ud83d\ude00 \ud800x")").Text(), "😀 \xEF\xBF\xBDx");
}

// Otherwise one deeply nested row would make the whole list unreadable.
TEST(Json, TextThatIsOnlyPassedOnHasItsOwnDepthLimit) {
    const std::string deepest =
        std::string(core::maxJsonDepth + 1, '[') + std::string(core::maxJsonDepth + 1, ']');  // the innermost is empty
    std::vector<core::JsonText> list;
    // The outer list doesn't count towards the depth of its elements. One more bracket around such
    // an element is too much, as the next check shows.
    core::FromJson("[" + deepest + "," + deepest + "]", list);
    EXPECT_EQ(list.size(), 2u);
    EXPECT_THROW(core::FromJson("[[" + deepest + "]]", list), std::runtime_error);
    EXPECT_THROW(core::FromJson("[" + deepest + "]", list, {.maxDepth = 10}), std::runtime_error);
}

TEST(Utf8, KnowsWhatIsValid) {
    // The refused ones are a lone byte, a stray continuation byte after eight plain letters, a
    // character that is cut short, an overlong slash, a surrogate and a value above U+10FFFF.
    const struct {
        std::string_view text;
        bool isValid;
    } cases[] = {
        {"", true},
        {"plain letters, longer than eight", true},
        {"\u0e01\u0e49\U0001f98a and \uFFFD itself", true},
        {"\xff", false},
        {"eight letters\x80", false},
        {"cut \xe0\xb8", false},
        {"\xc0\xaf", false},
        {"\xed\xa0\x80", false},
        {"\xf5\x80\x80\x80", false},
    };
    for (const auto& c : cases) EXPECT_EQ(core::IsUtf8(c.text), c.isValid) << c.text;
}

TEST(Loose, SetsFieldsOfEveryKindFromEveryKind) {
    Save save;
    // Fractions are cut off for whole numbers. An unknown field returns false, while a value that
    // the field can't hold throws: 3 is no Status, and 1e300 exceeds 64 bits.
    EXPECT_TRUE(core::SetField(save, "stamp", 2.5));
    EXPECT_EQ(save.stamp, 2);
    core::SetField(save, "isNew", std::string_view("True"));
    EXPECT_TRUE(save.isNew);
    core::SetField(save, "friend", 0.1);
    EXPECT_EQ(save.friend_, "0.1");
    EXPECT_FALSE(core::SetField(save, "missing", 1.0));
    EXPECT_THROW(core::SetField(save, "status", 3.0), std::invalid_argument);
    EXPECT_THROW(core::SetField(save, "stamp", 1e300), std::invalid_argument);
}

}  // namespace
