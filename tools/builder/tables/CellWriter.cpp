/*
 * Parses one cell by its rule and either returns the text that the game reads or throws
 * std::runtime_error with the reason. Write settles empty cells and the kinds with an inner
 * structure; other kinds go to WriteValue, once for a plain cell or once for each value of a list.
 * CheckNames and CheckMember come afterwards: they take what Write returned, parse it again and
 * look at the names and values inside, and CheckMember sends the values it finds back through
 * Write under the member's own rule. The writer holds references to both ID books, so these must
 * outlive it, and rows added to them later count as well.
 */
#include "builder/tables/CellWriter.h"

#include <algorithm>
#include <cmath>

#include "core/Letters.h"
#include "core/NumberText.h"
#include "foundation/formula/Formula.h"
#include "foundation/text/String.h"
#include "gamedata/GameDataTools.h"
#include "gamedata/reward/GameResource.h"

namespace builder {
namespace {

using core::Json;
using core::Trimmed;
using Kind = ColumnRule::Kind;

// Since this never returns, callers can end a switch case or a function with it and need no break
// or return after it.
[[noreturn]] void Refuse(std::string_view text, std::string_view why) {
    throw std::runtime_error("\"" + std::string(text) + "\" " + std::string(why));
}

// The parts between separators outside of quotes and brackets, without spaces at their ends.
std::vector<std::string_view> Split(std::string_view text, std::string_view separators) {
    // The parts are views into the caller's text and are valid only as long as that text is.
    std::vector<std::string_view> parts;
    std::size_t from = 0;
    int depth = 0;
    char quote = 0;
    for (std::size_t i = 0; i <= text.size(); ++i) {
        // The position after the end acts as a separator, so the last part is taken by the same
        // code as the others.
        const char c = i < text.size() ? text[i] : separators[0];
        // A double quote opens anywhere, an apostrophe only at the start or after a space, so the
        // one in "fox's" stays a letter. Up to the matching mark, separators and brackets have no
        // meaning.
        if (quote) {
            if (c == quote && i < text.size()) quote = 0;
            if (i < text.size()) continue;
        } else if (c == '"' || (c == '\'' && (i == 0 || text[i - 1] == ' '))) quote = c;
        else if (c == '[' || c == '{' || c == '(') ++depth;
        else if (c == ']' || c == '}' || c == ')') --depth;
        // Separators count only outside of brackets: split at commas, "a [1,2], b" gives "a [1,2]"
        // and "b".
        if (i < text.size() && (depth > 0 || separators.find(c) == separators.npos)) continue;
        // Empty parts are dropped, so doubled spaces, blank lines and a comma at the end do no
        // harm: "a,,b," gives two parts.
        if (const std::string_view part = Trimmed(text.substr(from, i - from)); !part.empty()) parts.push_back(part);
        from = i + 1;
    }
    // The depth is below zero when closing brackets outnumber the opening ones, so a surplus of
    // either is refused.
    if (quote || depth) Refuse(text, "has an open quote or bracket");
    return parts;
}

// The name ends at the first space and the rest is the value, further spaces included: "title big
// red fox" gives "title" and "big red fox".
std::pair<std::string_view, std::string_view> SplitPart(std::string_view part) {
    const std::size_t gap = part.find(' ');
    if (gap == part.npos) Refuse(part, "needs a value after it");
    return {part.substr(0, gap), Trimmed(part.substr(gap))};
}

// Nothing is returned for text that isn't a range, so that callers can try another reading. The
// count of numbers is left to the caller: "[1/3]" gives 1 and 3, and "[]" is a valid range without
// numbers.
std::optional<std::vector<double>> ReadRange(std::string_view text) {
    if (!text.starts_with('[') || !text.ends_with(']')) return {};
    std::vector<double> range;
    for (const std::string_view part : Split(text.substr(1, text.size() - 2), "/")) {
        const auto number = core::ReadNumber(part);
        if (!number) return {};
        range.push_back(*number);
    }
    return range;
}

// The length test keeps a single apostrophe from counting as both its own opening and closing
// mark.
bool IsQuoted(std::string_view text) { return text.size() > 1 && text.front() == '\'' && text.back() == '\''; }

Service::Formula ReadFormula(std::string_view text) {
    Service::Formula formula;
    for (const std::string_view part : Split(text, ",\n")) {
        const auto [name, value] = SplitPart(part);
        if (formula[name].isHave) Refuse(name, "appears twice");
        // The order of these tests decides the type. Quotes come first, so '5' stays text while 5
        // becomes a number. What fits nothing else is taken as text: "duration 2s" passes here,
        // and only a member rule for duration can refuse it.
        if (IsQuoted(value)) formula.AddFormula(name, value.substr(1, value.size() - 2));
        else if (const auto flag = core::ReadFlag(value)) formula.AddFormula(name, *flag);
        else if (const auto number = core::ReadNumber(value)) formula.AddFormula(name, *number);
        else if (auto range = ReadRange(value)) formula.AddFormula(name, 0).SetRange(std::move(*range));
        else formula.AddFormula(name, value);
    }
    return formula;
}

Json ReadJsonValue(std::string_view text) {
    if (IsQuoted(text)) return Json(text.substr(1, text.size() - 2));
    if (const auto flag = core::ReadFlag(text)) return Json(*flag);
    // A number without a fraction is stored as an integer, so 3 and 3.0 give the same value in the
    // JSON.
    if (const auto number = core::ReadNumber(text))
        return *number == double(std::int64_t(*number)) ? Json(std::int64_t(*number)) : Json(*number);
    // [1/3] isn't JSON and has to stay text for the game, so ranges are kept from the parser. "[]"
    // would pass as a range too and needs its own test to become an empty list.
    if (text.starts_with('{') || (text.starts_with('[') && !ReadRange(text)) || text == "[]") return Json::Parse(text, "JSON");
    return Json(text);
}

// Reads the short form of an object: "count 3, id fox" becomes {"count":3,"id":"fox"}. A repeated
// name is refused, so neither value is lost unnoticed.
Json ReadObject(std::string_view text) {
    Json object = Json::Object();
    for (const std::string_view part : Split(text, ",\n")) {
        const auto [name, value] = SplitPart(part);
        if (object.Find(name)) Refuse(name, "appears twice");
        object.Set(name, ReadJsonValue(value));
    }
    return object;
}

// Each line is one object, with commas between its values: "id fox, count 2" above "id owl, count
// 1" gives a list of two. A line break inside brackets doesn't end the object.
Json ReadObjects(std::string_view text) {
    Json list = Json::List();
    for (const std::string_view line : Split(text, "\n")) list.Add(ReadObject(line));
    return list;
}

// The shape that all rewards share. Value is written even where an amount means nothing, as 0 for
// a costume.
Json Reward(std::string_view type, std::string_view id, std::int64_t value) {
    return Json::Object().Set("Type", type).Set("ID", id).Set("Value", value);
}

// Turns a parsed value back into text as a designer would write it, so that Write can check it by
// a member's rule. Whatever is not a text, number or flag gives an empty text.
std::string TextOf(const Json& value) {
    if (value.IsText()) return value.text;
    if (value.IsNumber()) return core::NumberText(value.Number());
    return value.is == Json::Is::flag ? (value.flag ? "True" : "False") : "";
}

// All values with this name, at any depth; the elements of a list one by one.
void FindMembers(const Json& json, std::string_view name, std::vector<std::string>& found) {
    // Searches for "ID" in {"a":{"ID":"x"},"id":["y","z"]} and finds x, y and z: case is ignored,
    // and a list that begins with a text gives its elements. A match doesn't end the search, so
    // the same name further inside is found too.
    for (std::size_t i = 0; i < json.items.size(); ++i) {
        const Json& item = json.items[i];
        if (json.IsObject() && core::SameButCase(json.keys[i], name)) {
            if (item.IsList() && item.Size() && item[0].IsText())
                for (const Json& element : item.items) found.push_back(TextOf(element));
            else if (!item.IsList() && !item.IsObject()) found.push_back(TextOf(item));
        }
        FindMembers(item, name, found);
    }
}

// All names, at any depth.
void FindNames(const Json& json, std::vector<std::string>& found) {
    // Names can be there several times; CheckNames only asks whether each one is known.
    found.insert(found.end(), json.keys.begin(), json.keys.end());
    for (const Json& item : json.items) FindNames(item, found);
}

// A table that the book doesn't have is treated like one without rows, so callers may pass a word
// that might not be a table.
bool Has(const IdBook& book, std::string_view table, std::string_view id) {
    const auto found = book.find(table);
    return found != book.end() && found->second.contains(id);
}

// The game's counters, as described in docs/player.md. Words in capitals stand for rows.
constexpr std::string_view counters[] = {
    "arena/HERO/MODE/play", "arena/HERO/MODE/win", "arena/HERO/rampage/totalpoints", "arena/HERO/rampage/FEAT",
    "arena/HERO/action/useaction/ACTION", "arena/HERO/action/useability/ACTION", "arena/HERO/action/hit/ACTION",
    "arena/HERO/action/kill/ACTION", "meta/social/addfriend", "meta/social/vote", "meta/social/chat", "meta/social/sticker",
    "meta/wealth/collect/CURRENCY", "meta/wealth/spend/CURRENCY", "meta/wealth/collect/material", "meta/wealth/spend/material",
    "meta/wealth/collect/costume", "meta/wealth/collect/skin", "meta/wealth/collect/accessory", "meta/wealth/collect/costumeequip",
    "meta/wealth/exchange/EXCHANGE", "meta/wealth/buypocket/ITEM", "meta/wealth/gacha/gachabox/ITEM", "meta/wealth/gacha/gachasachet/ITEM",
    "meta/character/charactercount", "meta/character/ability/abilitycount", "meta/character/ability/passivecount",
    "meta/character/ability/active", "meta/character/ability/fullupgrade", "meta/character/repeatcharacter/HERO",
    "meta/character/rentcharacter/HERO", "meta/progression/playerlv", "meta/progression/completemission", "meta/progression/bestrampage",
    "meta/progression/bestrankpoint", "meta/record/endgameblessing",
};
// Tells in which table of the ID book a word in capitals is looked up. A word without an entry
// here would only match itself. "feats" is no table of its own: TableCheck fills it from
// RampageData.
constexpr std::pair<std::string_view, std::string_view> rowsOf[] = {
    {"HERO", "CharacterData"}, {"MODE", "PlayModeData"},         {"FEAT", "feats"},       {"ACTION", "ActionData"},
    {"ITEM", "ItemBagData"},   {"EXCHANGE", "ExchangeData"}, {"CURRENCY", "currencies"},
};

// Compares word by word, and both must have the same number of words. "arena/fox/duel/win" fits
// "arena/HERO/MODE/win" when fox is a row of CharacterData and duel one of PlayModeData. In place
// of a hero, two words beginning with @ are allowed too.
bool IsCounter(const IdBook& ids, std::string_view counter, std::string_view path) {
    const auto parts = Service::String::Split(counter, '/'), words = Service::String::Split(path, '/');
    return std::ranges::equal(parts, words, [&](std::string_view part, std::string_view word) {
        const auto rows = std::ranges::find(rowsOf, part, &std::pair<std::string_view, std::string_view>::first);
        if (rows == std::end(rowsOf)) return part == word;
        return Has(ids, rows->second, word) || (part == "HERO" && (word == "@allchar" || word == "@character"));
    });
}

}  // namespace

// "100 coin", "2 iron", "costume_fox_knight", "50 expertise fox".
Json CellWriter::ReadReward(std::string_view text) const {
    std::vector<std::string_view> words = Split(text, " ");
    std::optional<std::int64_t> amount;
    if (words.size() > 1) {
        // With two or more words the first must be the amount, so "iron 2" is refused. A single
        // word leaves the amount unset, which the currencies below rely on.
        amount = core::ReadWhole<std::int32_t>(words[0]);
        if (!amount) Refuse(text, "does not begin with an amount");
        words.erase(words.begin());
    }
    // The amount has already been taken off, so "50 expertise fox" has two words left here. Two
    // words can only remain when there was an amount, so it can be read without a test.
    if (words.size() == 2 && words[0] == "expertise" && Has(ids, "CharacterData", words[1])) return Reward("Expertise", words[1], *amount);
    if (words.size() != 1) Refuse(text, "is not a reward: write \"100 coin\", \"2 ITEM\", \"COSTUME\" or \"50 expertise HERO\"");
    // Currencies need an amount and come before the tables: with an amount, a currency hides an
    // item of the same name. Designers write small letters, but the game's own spelling is stored:
    // "100 coin" gets the ID "Coin".
    for (const core::Enumerator& currency : core::Enumerators<GameResource::ResourceType>())
        if (amount && core::ToLower(currency.name) == words[0]) return Reward("Resource", currency.name, *amount);
    // The first table with the ID decides the type. An item without an amount counts as one:
    // "iron" gives 1 and "2 iron" gives 2. Costumes and durables are stored with 0, heroes with 1.
    if (Has(ids, "ItemBagData", words[0])) return Reward("ItemBag", words[0], amount.value_or(1));
    if (Has(ids, "CostumeData", words[0])) return Reward("Costume", words[0], 0);
    if (Has(ids, "CharacterData", words[0])) return Reward("Character", words[0], 1);
    if (Has(ids, "DurableData", words[0])) return Reward("Durable", words[0], 0);
    // Disabled rows are missing from ids and so end up here; this only gives them a clearer
    // message.
    for (const char* table : {"ItemBagData", "CostumeData", "CharacterData", "DurableData"})
        if (Has(off, table, words[0])) Refuse(words[0], "is switched off");
    Refuse(words[0], "is not a currency, item, costume, hero or durable");
}

// Commas and line breaks separate rewards alike. The first one that can't be read throws, so there
// is never a partial list.
Json CellWriter::ReadRewards(std::string_view text) const {
    Json list = Json::List();
    for (const std::string_view part : Split(text, ",\n")) list.Add(ReadReward(part));
    return list;
}

// Checks a single value and returns it as it was written, except for flags, which get the one
// spelling True or False. Kinds without a case here, such as text, pass unchecked.
std::string CellWriter::WriteValue(const ColumnRule& rule, std::string_view text) const {
    const auto isWord = std::ranges::find(rule.words, text) != rule.words.end();
    switch (rule.kind) {
        case Kind::flag:
            if (const auto flag = core::ReadFlag(text)) return *flag ? "True" : "False";
            Refuse(text, "is neither True nor False");
        case Kind::whole:
            if (!core::ReadWhole<std::int32_t>(text)) Refuse(text, "is not a whole number");
            break;
        case Kind::number:
            if (!core::ReadNumber(text)) Refuse(text, "is not a number");
            break;
        case Kind::range:
            // Exactly two numbers are required here: [1/3] passes, [1] and [1/2/3] don't.
            if (const auto range = ReadRange(text); !range || range->size() != 2) Refuse(text, "is not a range like [1/3]");
            break;
        case Kind::date:
            // The parsed date is only a test and is thrown away; the game gets the text.
            if (Service::DateTime date; !GameDataTools::ParseDateTime(text, "dd/MM/yyyy", date))
                Refuse(text, "is not a date like 24/12/2026");
            break;
        case Kind::word:
            if (!isWord) Refuse(text, "is not one of this column's words");
            break;
        case Kind::row:
            // The words of the rule serve twice. With "BuffData or none" the value "none" passes
            // as a word; with "ItemBagData or CostumeData" the second word is looked up as a
            // table, so IDs of both pass. The same search in the disabled rows only chooses the
            // message.
            if (const auto has = [&](const IdBook& book) {
                    return Has(book, rule.table, text) ||
                           std::ranges::any_of(rule.words, [&](const std::string& table) { return Has(book, table, text); });
                };
                !isWord && !has(ids))
                Refuse(text, has(off) ? "is switched off" : (IsContentKind(rule.table) ? "is not in " : "is not a row of ") + rule.table);
            break;
        case Kind::counter:
            if (std::ranges::none_of(counters, [&](std::string_view counter) { return IsCounter(ids, counter, text); }))
                Refuse(text, "is not something that the game counts");
            break;
        default: break;
    }
    return std::string(text);
}

std::string CellWriter::Write(const ColumnRule& rule, std::string_view text) const {
    // Empty cells are settled before any parser sees them. A flag becomes False and a JSON list
    // "[]", so that the game still finds a valid value; elsewhere the cell stays empty.
    if (Trimmed(text).empty()) {
        if (rule.isNeeded) throw std::runtime_error("it is empty");
        if (rule.kind == Kind::rankrewards) throw std::runtime_error("it needs all six ranks");
        return rule.kind == Kind::flag ? "False" : rule.isJsonList ? "[]" : "";
    }
    switch (rule.kind) {
        case Kind::formula: return ReadFormula(text).PassToString();
        // Designers can write real JSON or the short form; the first character decides. Both are
        // written out anew from the parsed value.
        case Kind::json: return core::ToJson(text.starts_with('{') || text.starts_with('[') ? Json::Parse(text, "JSON") : ReadObject(text));
        case Kind::objects: return core::ToJson(ReadObjects(text));
        case Kind::reward: return core::ToJson(ReadReward(text));
        case Kind::rewards: return core::ToJson(ReadRewards(text));
        case Kind::rankrewards: {
            Json ranks = Json::Object();
            // Every rank begins with an empty list. This lets Find tell a rank from any other word
            // below, and a rank without a line of its own still appears in the result.
            for (const char* rank : {"BRONZE", "SILVER", "GOLD", "PLATINUM", "DIAMOND", "MASTER"}) ranks.Set(rank, Json::List());
            for (const std::string_view line : Split(text, "\n")) {
                // Only line breaks separate ranks, so from "GOLD 100 coin, 2 iron" ReadRewards
                // gets "100 coin, 2 iron" in one piece.
                const auto [rank, rewards] = SplitPart(line);
                if (!ranks.Find(rank)) Refuse(rank, "is not a rank");
                ranks.Set(rank, ReadRewards(rewards));
            }
            return core::ToJson(ranks);
        }
        default: break;
    }
    if (!rule.isList) {
        // A line break would end the row in the finished table, so it becomes a space.
        std::string line(text);
        std::ranges::replace(line, '\n', ' ');
        return WriteValue(rule, line);
    }
    // Both forms are built side by side: "1, 2" becomes 1,2 or, for a JSON list, ["1","2"], whose
    // elements are texts even for numbers.
    std::string joined;
    Json list = Json::List();
    for (const std::string_view value : Split(text, ",\n")) {
        const std::string written = WriteValue(rule, value);
        list.Add(written);
        joined += (joined.empty() ? "" : ",") + written;
    }
    return rule.isJsonList ? core::ToJson(list) : joined;
}

// Expects the result of Write, not the designer's text, because a formula is read back with the
// game's own parser. WriteCells leaves out empty cells before it calls this.
void CellWriter::CheckNames(const ColumnRule& cell, const std::vector<std::string>& known, const std::string& written) const {
    std::vector<std::string> names;
    if (cell.kind == Kind::formula) {
        const Service::Formula formula = Service::Formula::TextSetup(written);
        for (const auto& entry : formula.GetFormulaDatas()) names.push_back(entry->Name);
    } else FindNames(Json::Parse(written), names);
    // Case counts here, unlike in FindMembers: a name that differs only in a capital is refused.
    for (const std::string& name : names)
        if (!std::ranges::count(known, name)) Refuse(name, "is not a name that the game reads here");
}

void CellWriter::CheckMember(const ColumnRule& member, const ColumnRule& cell, const std::string& written) const {
    std::vector<std::string> found;
    if (cell.kind == Kind::formula) {
        const Service::Formula formula = Service::Formula::TextSetup(written);
        const Service::FormulaData& entry = formula[member.member];
        // The numbers of a range are kept apart from the entry's text, so they are turned back
        // into text before the range rule can check them.
        if (entry.isHave) found.push_back(member.kind == Kind::range ? Service::String::PassRangeToString(entry.Range()) : entry.Text);
    } else if (!written.empty()) FindMembers(Json::Parse(written), member.member, found);
    // An empty cell has no members either, so a needed member also makes the empty cell a fault.
    if (found.empty() && member.isNeeded) throw std::runtime_error("it has no " + member.member);
    double total = 0;
    // Write checks each value by the member's rule and throws on a bad one. Values that aren't
    // numbers add 0 to the sum.
    for (const std::string& value : found) total += core::ReadNumber(Write(member, value)).value_or(0);
    // A total of 0 means that nothing is demanded. The tolerance is needed because 0.7 + 0.2 + 0.1
    // is not exactly 1 in binary; 0.7, 0.2 and 0.2 make 1.1 and are refused.
    if (member.total && !found.empty() && std::abs(total - member.total) > 1e-6)
        throw std::runtime_error("they add up to " + core::NumberText(total) + " and not to " + core::NumberText(member.total));
}

}  // namespace builder
