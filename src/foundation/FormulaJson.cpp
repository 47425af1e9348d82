/*
 * Writes formulas as JSON and reads them back. FormulaWriter walks the entries recursively and
 * appends to one string; with meta it also numbers the keys and gathers tags, ids and arguments as
 * records under those numbered keys. ReadObject goes the other way: it strips the numbers from the
 * keys and hands each record to the entry whose full key matches. The functions at the end build
 * on this pair to write arrays, drop meta entries and rename keys.
 */
#include "foundation/FormulaJson.h"

#include <cmath>
#include <stdexcept>

#include "engine/Log.h"
#include "foundation/FormulaContent.h"

namespace Service {
namespace {

using datatype = FormulaData::datatype;
using FormulaToolsService::Json::metakey;

}  // namespace

class FormulaWriter {
public:
    explicit FormulaWriter(bool withMeta) : withMeta(withMeta) {}
    std::string out;

    // The mark sits on the content, so a formula met again inside itself is written as null
    // instead of recursing forever. It is cleared afterwards, so the same formula may still appear
    // twice side by side.
    void Object(const Formula& f) {
        FormulaContent& content = *f.content;
        if (content.isBeingWritten) {
            out += "null";  // it holds itself
            return;
        }
        content.isBeingWritten = true;
        out += '{';
        for (const Formula::Entry& e : content.datas) {
            if (e != content.datas.front()) out += ',';
            if (withMeta) MemberWithMeta(*e);
            else Member(*e);
        }
        // The records are not cleared between formulas, so an outer \"#meta\" also holds those of
        // the formulas nested in it. The leading comma is right because at least one member has
        // been written.
        if (withMeta && !content.datas.empty()) out.append(",\"#meta\" : {").append(records).append("}");
        out += '}';
        content.isBeingWritten = false;
    }

private:
    void Member(const FormulaData& e) {
        core::AppendQuoted(out, e.Name);
        out += " : ";
        Value(e);
    }
    // Numbers rise in the order in which entries are closed, so a nested formula comes before its own key.
    void MemberWithMeta(const FormulaData& e) {
        // The value is written first and the key is put in front of it later. If a holds a formula
        // with b and c, the keys become <m0>b, <m1>c and <m2>a. The start is kept as an offset,
        // which stays valid when the string grows.
        const std::size_t start = out.size();
        Value(e);
        // Set only after Value, because nested entries use the same buffer.
        key.clear();
        core::AppendQuoted(key, "<m" + std::to_string(count++) + ">" + e.Name);
        key += " : ";
        out.insert(start, key);
        if (!e.Tag.empty() || !e.uniID.empty() || !e.GetArgs().empty()) Record(e);
    }
    void Record(const FormulaData& e) {
        if (!records.empty()) records += ',';
        // The key already ends with its colon, so the brace can follow at once.
        records.append(key).append("{");
        const char* comma = "";
        const auto add = [&](std::string_view name, std::string_view text) {
            records += comma;
            core::AppendQuoted(records, name);
            records += " : ";
            core::AppendQuoted(records, text);
            comma = ",";
        };
        if (!e.Tag.empty()) add("tag", e.Tag);
        if (!e.uniID.empty()) add("uniID", e.uniID);
        if (!e.GetArgs().empty()) {
            records.append(comma).append("\"args\" : {");
            // The arguments form an object of their own, so the first of them needs no comma.
            comma = "";
            for (const auto& a : e.GetArgs()) add(a.argName, a.argData.value_or(""));
            records += '}';
        }
        records += '}';
    }
    void Value(const FormulaData& e) {
        switch (e.GetDataType()) {
            case datatype::str: core::AppendQuoted(out, e.Text); break;
            case datatype::num:
                // JSON has no way to write infinity or NaN.
                if (std::isfinite(e.Value)) core::AppendNumberText(out, e.Value);
                else out += "null";
                break;
            case datatype::bol: out += e.Status ? "true" : "false"; break;
            // Goes out unquoted, so the text must itself be valid JSON.
            case datatype::json: out += e.Text.empty() ? "null" : e.Text; break;
            case datatype::formula: Object(e.SubFormula()); break;
            case datatype::list: List(e.ListFormulaDatas()); break;
            default: out += "null";
        }
    }
    void List(const Formula& elements) {
        // Formulas inside a list are written without numbers and records. The old setting is put
        // back for the entries after the list.
        const bool outerMeta = std::exchange(withMeta, false);
        out += '[';
        for (const Formula::Entry& e : elements.content->datas) {
            if (e != elements.content->datas.front()) out += ',';
            // A list directly inside a list is not written out; null keeps the positions of the
            // elements after it.
            if (e->GetDataType() == datatype::list) out += "null";
            else Value(*e);
        }
        out += ']';
        withMeta = outerMeta;
    }

    bool withMeta;
    int count = 0;
    std::string records, key;
};

namespace {

Formula ReadObject(const core::Json&);

// An inner list stays a parsed JSON value, while an inner object becomes a formula. Null becomes
// an Any without a value, so it still counts as an element.
Any ElementOf(const core::Json& j) {
    switch (j.is) {
        case core::Json::Is::null: return {};
        case core::Json::Is::flag: return j.flag;
        case core::Json::Is::text: return j.text;
        case core::Json::Is::object: return ReadObject(j);
        case core::Json::Is::list: return j;
        default: return j.Number();
    }
}

void ReadMember(Formula& f, std::string_view name, const core::Json& j) {
    switch (j.is) {
        // A null member adds no entry, unlike a null in a list. ReadObject notices this by the
        // unchanged count.
        case core::Json::Is::null: break;
        case core::Json::Is::flag: f.AddFormula(name, j.flag); break;
        case core::Json::Is::text: f.AddFormula(name, j.text); break;
        case core::Json::Is::object: f.AddFormula(name, ReadObject(j)); break;
        case core::Json::Is::list: {
            FormulaData& list = f.AddList(name);
            for (const core::Json& element : j.items) list.AddList(ElementOf(element));
            break;
        }
        default: f.AddFormula(name, j.Number());
    }
}

// "<m12>name" without its number.
std::string_view GetNormalKey(std::string_view key) {
    // For \"<m12>name\" the search from index 2 stops at the bracket at index 4, and the rest from
    // 5 is \"name\". \"<m>name\" stops at 2, has no digits and is returned whole.
    const std::size_t end = key.starts_with("<m") ? key.find_first_not_of("0123456789", 2) : 0;
    return end > 2 && end < key.size() && key[end] == '>' ? key.substr(end + 1) : key;
}

void ReadRecord(FormulaData& e, const core::Json& record) {
    e.SetTag(record["tag"].text).SetUniID(record["uniID"].text);
    const core::Json& args = record["args"];
    for (std::size_t i = 0; i < args.keys.size(); ++i) e.AddArg(args.keys[i], args.items[i].text);
}

Formula ReadObject(const core::Json& object) {
    Formula f;
    const core::Json* meta = object.Find(metakey);
    std::size_t next = 0;  // records stand in the order of the entries
    for (std::size_t i = 0; i < object.keys.size(); ++i) {
        const std::string& key = object.keys[i];
        if (&object.items[i] == meta) continue;
        // Also the index of the entry about to be added, which is where its record goes.
        const std::size_t count = f.Count();
        ReadMember(f, meta ? GetNormalKey(key) : key, object.items[i]);
        if (!meta || f.Count() == count) continue;
        // Goes on from the last match, so records in order are found within a step or two. It
        // wraps around at the end, and tried limits the search to one full round when an entry has
        // no record.
        for (std::size_t tried = 0; tried < meta->keys.size(); ++tried, ++next) {
            if (next == meta->keys.size()) next = 0;
            if (meta->keys[next] != key) continue;
            ReadRecord(f[count], meta->items[next]);
            break;
        }
    }
    return f;
}

}  // namespace

std::string Formula::PassToJson(bool withMeta) const {
    FormulaWriter writer(withMeta);
    writer.Object(*this);
    // A member is not moved by a plain return, so without the move the whole text would be copied.
    return std::move(writer.out);
}

// Empty text gives an empty formula and never reaches the parser; any other text must hold an
// object, or the call below throws.
Formula Formula::JsonToFormula(std::string_view text) { return text.empty() ? Formula() : JsonObjectToFormula(core::Json::Parse(text, "formula")); }
Formula Formula::JsonObjectToFormula(const core::Json& object) {
    if (!object.IsObject()) throw std::runtime_error("formula: expected a JSON object");
    return ReadObject(object);
}
std::vector<Formula> Formula::JsonToFormulas(std::string_view text) {
    std::vector<Formula> formulas;
    if (text.empty()) return formulas;
    const core::Json list = core::Json::Parse(text, "formulas");
    if (!list.IsList()) throw std::runtime_error("formulas: expected a JSON array");
    // One element that is not an object throws, and then no formulas are returned at all.
    for (const core::Json& element : list.items) formulas.push_back(JsonObjectToFormula(element));
    return formulas;
}

}  // namespace Service

namespace FormulaToolsService::Json {

using Service::Formula;

// The text is ignored: the result comes from the formula alone, with numbered keys and records.
std::string CleaningMeta(std::string_view, const Formula& f) { return f.PassToJson(true); }

std::string FormulasToJsonArray(const std::vector<Formula>& formulas, bool isMeta) {
    std::string out = "[";
    // More than the opening bracket means that an element is already there. Each formula gets its
    // own writer, so the numbers start at 0 again.
    for (const Formula& f : formulas) out.append(out.size() > 1 ? "," : "").append(f.PassToJson(isMeta));
    return out += ']';
}

// Only what the entries hold is written; their names do not appear in the array.
std::string FormulaToJsonArray(const Formula& f) {
    std::vector<Formula> nested;
    for (const Formula::Entry& e : f.GetFormulaDatas()) nested.push_back(e->SubFormula());
    return FormulasToJsonArray(nested, false);
}

void CleaningJunkMeta(const Formula& f) {
    if (f[metakey].isHave) {
        engine::LogError("CleaningJunkMeta Find Found!!");
        Formula(f).DesFormula(metakey);
    }
    // Loops over a copy of the list, so changes to the formula during the recursion cannot disturb
    // it.
    for (const Formula::Entry& e : std::vector(f.GetFormulaDatas())) {
        const Formula nested = e->SubFormula();
        if (nested.Count() == 0) continue;
        engine::LogInfo("CLEAN : " + e->Name);
        CleaningJunkMeta(nested);
    }
}

// The loop only logs. Reading has already turned a meta member into tags, ids and arguments, so it
// does not come back as an entry.
std::string CleaningJunkMeta(std::string_view json) {
    const Formula f = Formula::JsonToFormula(json);
    for (const Formula::Entry& e : f.GetFormulaDatas()) engine::LogError("CLEAN : " + e->Name + " ----  " + (e->Name == metakey ? "False" : "True"));
    return f.PassToJson();
}

void ChangeKey(const Formula& f) {
    // The new name is asked from the formula that holds the entry, so nested entries take theirs
    // from the nested formula.
    for (const Formula::Entry& e : f.GetFormulaDatas()) {
        e->Rename(f.LocalContent().String);
        if (const Formula nested = e->SubFormula(); nested.Count()) ChangeKey(nested);
    }
}

}  // namespace FormulaToolsService::Json
