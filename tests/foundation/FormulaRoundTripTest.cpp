// Generated formulas are read as they were written, and generated nonsense breaks no reader.
#include <gtest/gtest.h>

#include <cmath>
#include <random>

#include "engine/Log.h"
#include "foundation/formula/Formula.h"

namespace {

using Service::Formula;
using Service::FormulaData;
using datatype = Formula::datatype;

// Draws random formulas from a fixed seed, so each new Dice starts the same sequence and a failing
// pass can be repeated. Everything goes through Roll, so one added or moved draw changes all the
// data after it.
class Dice {
public:
    // Gives 0 to sides - 1. The argument must be at least 1: with 0 the upper bound wraps to the
    // largest size_t, and Join would index far outside its parts.
    std::size_t Roll(std::size_t sides) { return std::uniform_int_distribution<std::size_t>(0, sides - 1)(random); }

    std::string Join(const std::vector<const char*>& parts) {
        std::string text;
        for (std::size_t n = Roll(6); n > 0; --n) text += parts[Roll(parts.size())];
        return text;
    }
    // Zero to five pieces of the syntax of both written forms, mixed with control characters and
    // multi-byte UTF-8.
    std::string Anything() {
        return Join({"'",         ",",     ":",       "[",        "]",    "<arg>", "</arg>",   "<args_a>",
                     "</args_a>", "&",     "<uniID>", "</uniID>", "\"",   "\\",    "\n",       "\x01",
                     "<m1>",      "#meta", "{",       "}",        "True", "1",     "\xC3\xA9", "\xF0\x9F\x98\x80",
                     "<&comma>",  "/",     " "});
    }
    // The leading "n" keeps a name from being empty, and the pieces leave out quotes, colons,
    // commas and brackets, which the short text uses as syntax.
    std::string Name() { return "n" + Join({"a", "B", "7", " ", "_", "\xC3\xA9", "."}); }
    double Number() {
        if (Roll(2)) return double(Roll(2000)) - 1000;
        // Going through NumberText first means that any digits the text drops are gone before the
        // comparison value is set.
        return std::stod(core::NumberText(std::ldexp(double(Roll(1u << 30)), int(Roll(200)) - 100)));
    }

    FormulaData& AddFlat(Formula& f, std::size_t kind) {
        const std::string name = Name();
        if (kind == 0) return f.AddFormula(name, Anything());
        if (kind == 1) return f.AddFormula(name, Number());
        if (kind == 2) return f.AddFormula(name, Roll(2) == 0);
        // Number() is called once here, so a range is zero to three copies of the same number.
        return f.AddFormula(name, 0).SetRange(std::vector<double>(Roll(4), Number()));
    }
    Formula Flat() {  // for the short text
        Formula f;
        for (std::size_t n = Roll(8); n > 0; --n) Label(AddFlat(f, Roll(4)), false);
        return f;
    }
    // Kinds 0 to 2 are flat values, so ranges stay out of the JSON trees. At depth 0 kind 3 falls
    // through to a list, which ends the recursion; Tree(3) thus nests at most four levels.
    Formula Tree(int depth) {  // for JSON
        Formula f;
        for (std::size_t n = Roll(8); n > 0; --n) {
            const std::size_t kind = Roll(5);
            if (kind < 3) Label(AddFlat(f, kind), true);
            else if (kind == 3 && depth > 0) Label(f.AddFormula(Name(), Tree(depth - 1)), true);
            else {
                FormulaData& list = f.AddList(Name());
                list.AddList(Number());
                list.AddList(Anything());
            }
        }
        return f;
    }

private:
    // Each label is drawn on its own, about one time in three. Free labels may hold syntax in ids
    // and arguments; tags are plain names in both forms.
    void Label(FormulaData& e, bool isFree) {
        if (Roll(3) == 0) e.SetTag(Name());
        if (Roll(3) == 0) e.SetUniID(isFree ? Anything() : Name());
        if (Roll(3) == 0) e.AddArg("k", isFree ? Anything() : Name()).AddArg("l", 4);
    }
    std::mt19937 random{7};
};

// A failed ASSERT leaves only this call, not the calling test, so the count check protects the
// indexing below but callers carry on.
void ExpectSame(const Formula& a, const Formula& b) {
    ASSERT_EQ(a.Count(), b.Count());
    for (std::size_t i = 0; i < a.Count(); ++i) {
        EXPECT_EQ(a[i].Name, b[i].Name);
        ASSERT_EQ(a[i].GetDataType(), b[i].GetDataType());
        EXPECT_EQ(a[i].Text, b[i].Text);
        EXPECT_EQ(a[i].Value, b[i].Value);
        EXPECT_EQ(a[i].Status, b[i].Status);
        EXPECT_EQ(a[i].Tag, b[i].Tag);
        EXPECT_EQ(a[i].uniID, b[i].uniID);
        EXPECT_EQ(a[i].GetArgs(), b[i].GetArgs());
        // Range() is compared only when the entry is a range; the && skips it for other types.
        EXPECT_EQ(a[i].GetDataType() == datatype::nums && a[i].Range() != b[i].Range(), false);
        if (a[i].GetDataType() == datatype::formula) ExpectSame(a[i].SubFormula(), b[i].SubFormula());
        if (a[i].GetDataType() == datatype::list) ExpectSame(a[i].ListFormulaDatas(), b[i].ListFormulaDatas());
    }
}

TEST(FormulaRoundTrip, WhateverWasWrittenReadsBack) {
    Dice dice;
    // HasFailure ends the loop after the first bad pass, so the trace shows just the two texts
    // that caused it.
    for (int i = 0; i < 2000 && !HasFailure(); ++i) {
        const Formula flat = dice.Flat(), tree = dice.Tree(3);
        SCOPED_TRACE(flat.PassToString() + "\n" + tree.PassToJson(true));
        ExpectSame(flat, Formula::TextSetup(flat.PassToString()));
        ExpectSame(tree, Formula::JsonToFormula(tree.PassToJson(true)));
    }
}

// Cut to 15 digits, the largest double would read 1.79769313486232E+308, which is already out of
// range.
TEST(FormulaRoundTrip, TheLargestNumbersReadBackToo) {
    for (const double n :
         {std::numeric_limits<double>::max(), std::numeric_limits<double>::lowest(), std::numeric_limits<double>::denorm_min()}) {
        const Formula f("n", n);
        EXPECT_EQ(Formula::JsonToFormula(f.PassToJson())["n"].Value, n);
        EXPECT_EQ(Formula::TextSetup(f.PassToString())["n"].Value, n);
    }
}

class HostileTexts : public testing::Test {
protected:
    HostileTexts() { engine::SetLogEnabled(false); }
    ~HostileTexts() override { engine::SetLogEnabled(true); }
};

TEST_F(HostileTexts, NonsenseBreaksNoReader) {
    Dice dice;
    // Up to 25 pieces per text. TextSetup stands outside the try because it may not throw at all,
    // while the JSON reader may throw runtime_error and nothing else.
    for (int i = 0; i < 20000; ++i) {
        std::string text;
        for (std::size_t n = dice.Roll(6); n > 0; --n) text += dice.Anything();
        Formula::TextSetup(text);
        try {
            Formula::JsonToFormula("{" + text + "}");
        } catch (const std::runtime_error&) {
        }
    }
}

TEST_F(HostileTexts, MegabytesAreReadInOneGo) {
    for (const char* part : {"[", "'", "<arg>", "a:[1,", "a:'b',", "a:1<arg><args_x>", ":", "a:1<uniID>", "'a'", "<args_"}) {
        std::string text;
        while (text.size() < 2'000'000) text += part;
        Formula::TextSetup(text);
    }
    // A million open brackets must end in an exception, not in a stack overflow.
    EXPECT_THROW(Formula::JsonToFormula("{\"a\":" + std::string(1'000'000, '[')), std::runtime_error);

    std::string entries, records;  // no record matches an entry
    for (int i = 0; i < 100'000; ++i) {
        // Entry "<m0>a" and record "<m0>b" share the mark but not the name, so all 100,000 lookups
        // miss.
        entries += "\"<m" + std::to_string(i) + ">a\":1,";
        records += "\"<m" + std::to_string(i) + ">b\":{},";
    }
    // JSON allows no comma before a closing brace. The entries keep theirs because "#meta"
    // follows.
    records.pop_back();
    EXPECT_EQ(Formula::JsonToFormula("{" + entries + "\"#meta\":{" + records + "}}").Count(), 100'000u);
}

}  // namespace
