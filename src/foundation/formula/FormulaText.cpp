// The short text of a formula:  name:'it<#key-single#>s',hp:2.5:tag,isOpen:True,steps:[1/2.5],
// A piece can end with <arg><args_NAME>DATA</args_NAME>&...</arg> and <uniID>ID</uniID>.
#include <algorithm>
#include <stdexcept>
#include <unordered_map>
#include <vector>

#include "engine/Log.h"
#include "foundation/formula/Formula.h"
#include "foundation/text/String.h"

namespace Service {
namespace {

using datatype = FormulaData::datatype;
// Stands for a single quote inside a text, because the reader takes a bare quote for the start or
// end of a text.
constexpr std::string_view quoteMark = "<#key-single#>";
constexpr std::string_view none = {};

// Writing.

void AppendText(std::string& out, std::string_view text) {
    // When no quote is left, quote is npos and substr takes the whole rest.
    for (std::size_t from = 0;;) {
        const std::size_t quote = text.find('\'', from);
        out += text.substr(from, quote - from);
        if (quote == none.npos) return;
        out += quoteMark;
        from = quote + 1;
    }
}

// Returns false, with nothing written, for a type that has no text form; PassToString then takes
// back the name it has already written.
bool AppendValue(std::string& out, const FormulaData& e) {
    switch (e.GetDataType()) {
        case datatype::str:
            out += '\'';
            AppendText(out, e.Text);
            out += '\'';
            return true;
        case datatype::num: core::AppendNumberText(out, e.Value); return true;
        case datatype::bol: out += e.Status ? "True" : "False"; return true;
        case datatype::nums: out += String::PassRangeToString(e.Range()); return true;
        default: return false;
    }
}

// Arguments without data are skipped. The opening marker comes with the first argument that has
// data, so a list without any writes no markers at all.
void AppendArgs(std::string& out, const std::vector<FormulaData::argsData>& args) {
    bool isFirst = true;
    for (const auto& a : args) {
        if (!a.argData) continue;
        out += isFirst ? "<arg>" : "&";
        isFirst = false;
        out.append("<args_").append(a.argName).append(">").append(*a.argData).append("</args_").append(a.argName).append(">");
    }
    if (!isFirst) out += "</arg>";
}

// Reading. Splits a piece into its parts: the text between quotes, brackets and markers, and the remaining bare text.

struct Piece {
    // Text and range leave only '' and [] here, so that colons inside them can't split the piece
    // and an empty text still counts as a value: steps:[1/2.5] becomes steps:[].
    std::string bare;
    // Views into the text given to Pieces, which must outlive the piece.
    std::string_view text, range, args, id;
    bool hasText = false, hasRange = false;
};

class Pieces {
public:
    explicit Pieces(std::string_view text) : all(text) {}

    // Reads up to the next comma outside quotes, markers and closed brackets, which are consumed
    // whole. A trailing comma gives no extra piece, while two commas in a row give an empty one,
    // which ToFormulaData drops.
    bool Next(Piece& piece) {
        if (at >= all.size()) return false;
        piece = {};
        std::size_t quoteEnd = 0;  // in the bare text, after the quotes
        while (at < all.size() && all[at] != ',') {
            if (all[at] == '\'') {
                Quoted(piece, quoteEnd);
            } else if (!(all[at] == '<' && (Marked("<arg>", "</arg>", piece.args) || Marked("<uniID>", "</uniID>", piece.id))) &&
                       !Bracket(piece)) {
                piece.bare += all[at++];
            }
        }
        // Passes the comma. After a last piece without one, this puts the position beyond the
        // size, hence the >= above.
        ++at;
        return true;
    }

private:
    // If a piece has several quoted parts, the text extends from the first quote to the last.
    void Quoted(Piece& piece, std::size_t& quoteEnd) {
        const std::size_t end = all.find('\'', at + 1);
        if (end == none.npos) throw std::runtime_error("a quote has no end");
        // For a:'x'y'z' the text becomes x'y'z: it keeps its first start, and the bare text is cut
        // back from a:''y to a:''.
        const char* from = piece.hasText ? piece.text.data() : all.data() + at + 1;
        piece.text = {from, std::size_t(all.data() + end - from)};
        if (piece.hasText) piece.bare.resize(quoteEnd);
        else piece.bare += "''";
        quoteEnd = piece.bare.size();
        piece.hasText = true;
        at = end + 1;
    }
    // Moves past a marked part, or returns false without moving. An end marker met here has no
    // start, since a proper one is consumed together with its start. A < that fits neither kind of
    // marker is plain text.
    bool Marked(std::string_view open, std::string_view close, std::string_view& inside) {
        const std::string_view rest = all.substr(at);
        if (rest.starts_with(close)) throw std::runtime_error("an end marker has no start");
        if (!rest.starts_with(open)) return false;
        const std::size_t end = rest.find(close);
        if (end == none.npos) throw std::runtime_error("a start marker has no end");
        inside = rest.substr(open.size(), end - open.size());
        at += end + close.size();
        return true;
    }
    bool Bracket(Piece& piece) {
        if (all[at] != '[') return false;
        // Kept between calls, so that many open brackets without an end don't each search the rest
        // of the text again.
        if (rangeEnd <= at) rangeEnd = std::min(all.find_first_of("],", at), all.size());
        // Without a ] before the next comma, the [ is plain text: a:[1,b:2 gives the pieces a:[1
        // and b:2.
        if (rangeEnd == all.size() || all[rangeEnd] != ']') return false;
        piece.range = all.substr(at + 1, rangeEnd - at - 1);
        piece.hasRange = true;
        piece.bare += "[]";
        at = rangeEnd + 1;
        return true;
    }

    std::string_view all;
    std::size_t at = 0;
    std::size_t rangeEnd = 0;  // the next "]" or "," after the last "["
};

std::string WithQuotes(std::string_view text) {
    std::string plain;
    for (std::size_t from = 0;;) {
        const std::size_t mark = text.find(quoteMark, from);
        plain += text.substr(from, mark - from);
        if (mark == none.npos) return plain;
        plain += '\'';
        from = mark + quoteMark.size();
    }
}

// The first form that fits wins, so a 5 in quotes stays a text. A value that fits none sets
// nothing, but the entry is kept.
void ReadValue(FormulaData& e, const Piece& piece, std::string_view value) {
    if (piece.hasText) e.SetText(WithQuotes(piece.text));
    else if (piece.hasRange) e.SetRange(String::PassStringToRange(piece.range));
    else if (const auto number = core::ReadNumber(value)) e.SetValue(*number);
    else if (const auto flag = core::ReadFlag(value)) e.SetStatus(*flag);
}

// The possible ends of an argument's data. All are collected in one pass, since a text can contain thousands.
struct ArgEnds {
    std::vector<std::size_t> beforeAnother;  // in front of "&" and the next argument
    std::size_t last = none.npos;
};
constexpr std::string_view argOpens = "<args_", argCloses = "</args_", anotherOpens = "&<args_";

std::unordered_map<std::string_view, ArgEnds> FindArgEnds(std::string_view args) {
    std::unordered_map<std::string_view, ArgEnds> ends;
    std::size_t nameEnd = 0;
    for (std::size_t at = args.find(argCloses); at != none.npos;) {
        const std::size_t next = args.find(argCloses, at + 1), nameFrom = at + argCloses.size();
        // Searches again only when the last > lies behind the marker, so the whole pass stays
        // linear.
        if (nameEnd < nameFrom) nameEnd = args.find('>', nameFrom);
        // Without a further >, no later end marker can be complete either.
        if (nameEnd == none.npos) break;
        if (next > nameEnd) {  // otherwise it belongs to another name
            ArgEnds& own = ends[args.substr(nameFrom, nameEnd - nameFrom)];
            // Positions are added in ascending order, which lower_bound in ReadArgs relies on.
            if (args.substr(nameEnd + 1).starts_with(anotherOpens)) own.beforeAnother.push_back(at);
            own.last = at;
        }
        at = next;
    }
    return ends;
}

// An argument's data may itself contain end markers, even of its own name. It therefore ends at
// the first one of its name that is directly followed by another argument, or else at the last one
// of its name.
void ReadArgs(FormulaData& e, std::string_view args) {
    if (args.empty()) return;
    const auto ends = FindArgEnds(args);
    for (std::size_t at = 0;;) {
        const std::size_t start = args.find(argOpens, at);
        const std::size_t nameEnd = start == none.npos ? start : args.find('>', start);
        if (nameEnd == none.npos) return;
        const std::string_view name = args.substr(start + argOpens.size(), nameEnd - start - argOpens.size());
        const auto own = ends.find(name);
        // No end of this name follows the start. The arguments read so far stay in the entry.
        if (own == ends.end() || own->second.last < nameEnd) return engine::LogError("Not Can Crop data Value");
        const auto& early = own->second.beforeAnother;
        const auto end = std::ranges::lower_bound(early, nameEnd);
        const std::size_t dataEnd = end == early.end() ? own->second.last : *end;
        e.AddArg(name, args.substr(nameEnd + 1, dataEnd - nameEnd - 1));
        // Continues behind the end marker. If the first argument is a with the data 1, dataEnd is
        // 9 and the next search starts at 9 + 7 + 1 + 1 = 18.
        at = dataEnd + argCloses.size() + name.size() + 1;
    }
}

// The bare text hp:2.5:tag gives name, value and tag; further parts are ignored. Returns null if
// the name or the value is missing, and TextSetup skips that piece.
Formula::Entry ToFormulaData(const Piece& piece) {
    const std::vector<std::string_view> parts = String::Split(piece.bare, ':');
    if (parts.size() < 2 || parts[0].empty() || parts[1].empty()) return nullptr;
    auto entry = std::make_shared<FormulaData>(String::RemoveSpecialCharater(parts[0]));
    ReadValue(*entry, piece, parts[1]);
    if (parts.size() > 2) entry->SetTag(parts[2]);
    ReadArgs(*entry, piece.args);
    entry->SetUniID(piece.id);
    return entry;
}

}  // namespace

std::string Formula::PassToString() const {
    std::string out;
    for (const Entry& e : GetFormulaDatas()) {
        const std::size_t start = out.size();
        out.append(e->Name).append(":");
        if (!AppendValue(out, *e)) {
            out.resize(start);
            continue;
        }
        if (!e->Tag.empty()) out.append(":").append(e->Tag);
        AppendArgs(out, e->GetArgs());
        if (!e->uniID.empty()) out.append("<uniID>").append(e->uniID).append("</uniID>");
        out += ',';
    }
    return out;
}

// A quote or marker without its counterpart spoils the whole text: it is logged and an empty
// formula is returned, even if earlier pieces could be read.
Formula Formula::TextSetup(std::string_view text) {
    Formula formula;
    try {
        Pieces pieces(text);
        for (Piece piece; pieces.Next(piece);)
            if (const Entry entry = ToFormulaData(piece)) formula.AddFormula(entry);
        return formula;
    } catch (const std::runtime_error& e) {
        engine::LogError("Formula Can't Setup : {" + std::string(text) + "}\n\n\n\n" + e.what());
        return {};
    }
}

}  // namespace Service
