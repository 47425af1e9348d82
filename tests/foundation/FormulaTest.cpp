/*
 * Checks the formula container on small hand-made examples, then its short text and its JSON. The
 * container tests cover lookup, missing entries, updates, paths, sharing and saving; the later
 * ones compare written output character by character, so a change in spacing, number format or
 * mark numbering fails here. Most tests use only their own formulas, but the saving test also
 * changes the data folder and the saved values that the engine holds for the whole process.
 */
#include "foundation/formula/Formula.h"

#include <gtest/gtest.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>

#include "engine/Files.h"
#include "engine/SavedValues.h"
#include "foundation/formula/FormulaJson.h"

namespace {

using Service::Formula;
using datatype = Formula::datatype;

TEST(Formula, HoldsNamedValuesInOrderAndLookupsTakeTheFirst) {
    Formula f;
    f.AddFormula("hp", 5);
    f.AddFormula("hp", 7);
    f.AddFormula("name", "Mira").SetTag("who").AddArg("power", 0.5f).AddArg("isBig", true);
    EXPECT_EQ(f["hp"].Value, 5);
    EXPECT_EQ(f.GetFormulas("hp").size(), 2u);
    EXPECT_EQ(f.GetFormula("name", "who")->Text, "Mira");
    EXPECT_TRUE(f.GetFormulaAnyCase("NAME")->isHave);
    EXPECT_EQ(f["name"].GetArgAnyCase("Power").Float(), 0.5f);
    EXPECT_EQ(f["name"].GetArg("isBig").String(), "True");
    // Removes only the first "hp", so the lookup below moves on from 5 to 7.
    f.DesFormula("hp");
    EXPECT_EQ(f["hp"].Value, 7);
    // An index out of range throws, unlike a missing name, which gives an empty entry.
    EXPECT_THROW(f[9], std::out_of_range);
}

TEST(Formula, WhatIsMissingReadsAsEmptyAndTakesNoChange) {
    Formula f;
    EXPECT_FALSE(f["hp"].isHave);
    EXPECT_EQ(f["hp"].Value, 0);
    f["hp"].SubFormula().AddFormula("x", 1);
    EXPECT_FALSE(f["hp"].SubFormula()["x"].isHave);
    // Two lookups of a missing name must not share one placeholder, or the 3 set through a would
    // show up in b.
    const auto a = f.GetFormula("hp"), b = f.GetFormula("hp");
    a->SetValue(3);
    EXPECT_EQ(b->Value, 0);
    EXPECT_FALSE(f.AddOrUpdateFormula("x", nullptr)->isHave);
    EXPECT_EQ(f.Count(), 0u);
}

TEST(Formula, UpdatesKeepTheKindOfAnEntry) {
    Formula f;
    f.AddFormula("text", "a");
    f.AddFormula("number", 1);
    f.AddFormula("range", 0).SetRange({1, 2});
    EXPECT_THROW(f.AddOrUpdateFormula("text", 5), std::invalid_argument);
    f.AddOrUpdateFormula("number", 5);
    // A number given to a range is accepted without an exception but leaves its numbers alone,
    // while a text entry above throws.
    f.AddOrUpdateFormula("range", 5);
    EXPECT_EQ(f["number"].Value, 5);
    EXPECT_EQ(f["range"].Range(), (std::vector<double>{1, 2}));
    // A missing entry counts as 0 and is created: 0 + 1 gives 1, then 1 + 1 gives 2.
    EXPECT_EQ(f.Relative("count", 1), 1);
    EXPECT_EQ(f.Relative("count", 1), 2);
}

TEST(Formula, PathsReachNestedFormulas) {
    Formula f;
    f.AddSubPath("a/b/c", 1);
    EXPECT_EQ(f["a"].SubFormula()["b"].SubFormula()["c"].Value, 1);
    EXPECT_EQ(f.RelativeSubPath("a/b/c", 2), 3);
    // "a/b" already holds a formula and "a/b/c" a number. Neither is replaced by a path that needs
    // it to be something else; the caller gets nullptr.
    EXPECT_EQ(f.AddSubPath("a/b", 1), nullptr);
    EXPECT_EQ(f.AddSubPath("a/b/c/d", 1), nullptr);
    EXPECT_FALSE(f.GetSubPath("a/x/c")->isHave);
    EXPECT_FALSE(f.GetSubPath("a/")->isHave) << "the last name is empty";
    // The empty path yields an entry that wraps the formula itself, which the next test uses to
    // build a cycle.
    EXPECT_EQ(f.GetSubPath("")->SubFormula(), f);
}

TEST(Formula, CanHoldItselfWithoutLeakOrEndlessWriting) {
    Formula inner, outer;
    outer.AddFormula("inner", inner);
    // inner is changed after it was put into outer, and the change is seen through outer: a nested
    // formula is shared, not copied.
    inner.AddFormula("outer", outer);
    outer.AddFormula(outer.GetSubPath(""));
    EXPECT_EQ(outer["inner"].SubFormula()["outer"].SubFormula(), outer);
    // A formula that is still being written appears as null where it comes up again, which ends
    // the recursion.
    EXPECT_EQ(outer.PassToJson(), R"({"inner" : {"outer" : null},"" : null})");
    outer.GetFormula("inner")->SetSubFormula(outer);
    EXPECT_EQ(outer["inner"].SubFormula(), outer);
    FormulaToolsService::Json::ChangeKey(outer);
    EXPECT_EQ(outer[0].Name, "");
}

TEST(Formula, FormulasShareEntriesAndClonesDoNot) {
    Formula f("a", 1), g;
    f.AddFormula("b", 2).SetTag("t");
    // SplitTag and AddFormulas both pass on the same entry, so the 9 set through g appears in f.
    // Clone makes new entries, so its 1 does not.
    g.AddFormulas(f.SplitTag("t"));
    g.GetFormula("b")->SetValue(9);
    EXPECT_EQ(f["b"].Value, 9);
    f.Clone().GetFormula("b")->SetValue(1);
    EXPECT_EQ(f["b"].Value, 9);
}

TEST(Formula, IsKeptOnTheDevice) {
    // The process id keeps test runs side by side out of each other's folder.
    const auto folder = std::filesystem::temp_directory_path() / ("formula-" + std::to_string(getpid()));
    engine::SetDataFolder(folder);
    engine::ForgetSaved();
    Formula f("hp", 3);
    f.Nickname() = "hero";
    f.SaveToLocal();
    // Drops the values held in memory, so that the lookup below has to find "hero" in the folder.
    engine::ForgetSaved();
    EXPECT_EQ(Formula::GetByLocal("hero")["hp"].Value, 3);
    EXPECT_EQ(Formula::GetByLocal("nobody").Count(), 0u);
    engine::ForgetSaved();
    std::filesystem::remove_all(folder);
}

TEST(FormulaText, IsWrittenToTheCharacter) {
    Formula f;
    f.AddFormula("a", "it's");
    f.AddFormula("b", 2.5).SetTag("t");
    f.AddFormula("c", true);
    // Covers the number format: 1/3 keeps 15 digits, and 1e15 and 1e-5 switch to an exponent of at
    // least two digits.
    f.AddFormula("d", 0).SetRange({1, 1.0 / 3, 1e15, 1e-5});
    // The short text has no form for nested formulas, so this entry is missing from the expected
    // string.
    f.AddFormula("nested", Formula());
    f.AddFormula("e", 1).SetUniID("u").AddArg("k", "v").AddArg("n", 1);
    EXPECT_EQ(f.PassToString(),
              "a:'it<#key-single#>s',b:2.5:t,c:True,d:[1/0.333333333333333/1E+15/1E-05],"
              "e:1<arg><args_k>v</args_k>&<args_n>1</args_n></arg><uniID>u</uniID>,");
}

TEST(FormulaText, HandWrittenCellsRead) {
    // Spaces and the line break around names and values are dropped. The empty piece and "alone",
    // which has no colon, add nothing, leaving seven entries. Commas inside quotes do not split.
    const Formula f = Formula::TextSetup("\nhp: 5 ,x1:[1],v:abc,on: true :tag,,alone,a:',',b:'1,',c:1,");
    EXPECT_EQ(f["hp"].Value, 5);
    EXPECT_EQ(f["x1"].Range(), std::vector<double>{1});
    EXPECT_TRUE(f["v"].isHave);
    EXPECT_EQ(f["v"].GetDataType(), datatype::none);
    EXPECT_TRUE(f["on"].Status);
    EXPECT_EQ(f["on"].Tag, "tag");
    EXPECT_EQ(f["a"].Text, ",");
    EXPECT_EQ(f["b"].Text, "1,");
    EXPECT_EQ(f["c"].Value, 1);
    EXPECT_EQ(f.Count(), 7u);
    // The quote is never closed, so it swallows "b:2" as well and no entry is left.
    EXPECT_EQ(Formula::TextSetup("a:'1,b:2,").Count(), 0u);
}

// With or without "&" between them; the time to read thousands only grows with their text.
TEST(FormulaText, ArgumentsEndWhereTheirNameDoes) {
    // Flattens the arguments that were read into "name=data;" so that order and duplicates can be
    // compared as one string.
    const auto args = [](const std::string& text) {
        const Formula f = Formula::TextSetup("hit:1<arg>" + text + "</arg>,");
        std::string read;
        for (const auto& a : f["hit"].GetArgs()) read += a.argName + "=" + a.argData.value_or("") + ";";
        return read;
    };
    EXPECT_EQ(args("<args_a>1</args_a>&<args_b>2</args_b>"), "a=1;b=2;");
    EXPECT_EQ(args("<args_a>1</args_a><args_b>2</args_b>"), "a=1;b=2;");
    // The first closing tag is followed by "y" and so belongs to the value; the one before "&"
    // ends it.
    EXPECT_EQ(args("<args_a>x</args_a>y</args_a>&<args_b></args_b>"), "a=x</args_a>y;b=;");
    EXPECT_EQ(args("<args_a>1</args_a>&<args_a>2</args_a>"), "a=1;a=2;");
    EXPECT_EQ(args("<args_a>1</args_b>"), "");
    // Only the time counts here, not the result. Scanning the remaining arguments anew for each of
    // the 50,000 would take about 1.25 billion steps.
    for (const char* between : {"", "?&", "</args_"}) {
        std::string many;
        for (int i = 0; i < 50'000; ++i) many += "<args_" + std::to_string(i) + ">x</args_" + std::to_string(i) + ">" + between;
        const auto start = std::chrono::steady_clock::now();
        args(many);
        EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(3)) << between;
    }
}

TEST(FormulaJson, MetaCarriesTagsIdsAndArguments) {
    Formula f, b;
    f.AddFormula("a", 1).SetTag("t");
    b.AddFormula("c", "x").AddArg("k", "v");
    f.AddFormula("b", b);
    f.AddFormula("d", true);
    EXPECT_EQ(f.PassToJson(), R"({"a" : 1,"b" : {"c" : "x"},"d" : true})");
    const std::string json = f.PassToJson(true);
    // Marks are numbered as entries are finished, so "c" gets m1 before its parent "b" gets m2.
    // Entries without a tag, id or arguments have a mark but no record, and the outer "#meta"
    // repeats the records of nested formulas.
    EXPECT_EQ(json,
              R"({"<m0>a" : 1,"<m2>b" : {"<m1>c" : "x","#meta" : {"<m0>a" : {"tag" : "t"},"<m1>c" : {"args" : {"k" : "v"}}}},)"
              R"("<m3>d" : true,"#meta" : {"<m0>a" : {"tag" : "t"},"<m1>c" : {"args" : {"k" : "v"}}}})");
    const Formula back = Formula::JsonToFormula(json);
    EXPECT_EQ(back["a"].Tag, "t");
    EXPECT_EQ(back["b"].SubFormula()["c"].GetArg("k").String(), "v");
}

TEST(FormulaJson, ControlCharactersHaveTheirShortForms) {
    EXPECT_EQ(Formula("a", "\"\\\b\f\n\r\t\x01").PassToJson(), R"({"a" : "\"\\\b\f\n\r\t\u0001"})");
}

TEST(FormulaJson, ArrayElementsAreClassedByTheirJsonType) {
    const Formula f = Formula::JsonToFormula(R"({"l" : [1, "q", {"z" : false}, null, "[5]", [2]], "n" : null, "x" : 1, "x" : 2})");
    const Formula list = f["l"].ListFormulaDatas();
    // Six elements become five because null is dropped. The quoted "[5]" stays a text, while the
    // real array [2] becomes an obj entry that is written back as null.
    ASSERT_EQ(list.Count(), 5u);
    EXPECT_EQ(list[0].Value, 1);
    EXPECT_EQ(list[1].Text, "q");
    EXPECT_EQ(list[2].SubFormula()["z"].GetDataType(), datatype::bol);
    EXPECT_EQ(list[3].Text, "[5]");
    EXPECT_EQ(list[4].GetDataType(), datatype::obj);
    EXPECT_FALSE(f["n"].isHave);
    // The second "x" updates the first, so only one is written.
    EXPECT_EQ(f["x"].Value, 2);
    EXPECT_EQ(f.PassToJson(), R"({"l" : [1,"q",{"z" : false},"[5]",null],"x" : 2})");
}

}  // namespace
