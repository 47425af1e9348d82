/*
 * Turns formulas into JSON text and back. FormulaWriter appends to one string while it descends
 * through nested formulas and lists, and ReadObject rebuilds the tree by calling itself for each
 * nested object. With meta, the writer gives every key a numbered prefix and collects tags, IDs
 * and arguments under those keys, which the reader uses to match them to entries before stripping
 * the prefix. The tools at the end build on this pair or change formulas in place.
 */
#include "foundation/formula/FormulaJson.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>
#include <unordered_map>

#include "engine/Log.h"
#include "foundation/formula/FormulaContent.h"

namespace Service {
namespace {

using datatype = FormulaData::datatype;
using FormulaToolsService::Json::metakey;

}  // namespace

class FormulaWriter {
public:
    explicit FormulaWriter(bool withMeta) : withMeta(withMeta) {}
    std::string out;

    void Object(const Formula& f) {
        FormulaContent& content = *f.content;
        // The mark sits in the shared content, so any handle to a formula still being written is
        // recognised. It is cleared at the end, so a formula that merely occurs twice side by side
        // is written out both times.
        if (content.isBeingWritten) {
            out += "null";  // the formula contains itself
            return;
        }
        content.isBeingWritten = true;
        out += '{';
        for (const Formula::Entry& e : content.datas) {
            if (e != content.datas.front()) out += ',';
            if (withMeta) MemberWithMeta(*e);
            else Member(*e);
        }
        // One entry "a" with the flag true and the tag "x" gives {"<m0>a" : true,"#meta" :
        // {"<m0>a" : {"tag" : "x"}}}. The records keep growing through the whole run, so a nested
        // formula's meta can also list earlier entries; numbers don't repeat, so the reader never
        // mixes them up.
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
    // Numbers are assigned when an entry ends, so those inside a nested formula are lower than its own.
    void MemberWithMeta(const FormulaData& e) {
        const std::size_t start = out.size();
        Value(e);
        // The buffer is shared with nested members, which overwrite it while the value is written,
        // so the key is built only now and inserted in front of the value. In a "hit" that holds
        // just "damage", "damage" gets 0 and "hit" gets 1.
        key.clear();
        core::AppendQuoted(key, "<m" + std::to_string(count++) + ">" + e.Name);
        key += " : ";
        out.insert(start, key);
        if (!e.Tag.empty() || !e.uniID.empty() || !e.GetArgs().empty()) Record(e);
    }
    void Record(const FormulaData& e) {
        if (!records.empty()) records += ',';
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
            // The arguments open an object of their own, whose first member takes no comma.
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
                // JSON has no notation for NaN or infinity.
                if (std::isfinite(e.Value)) core::AppendNumberText(out, e.Value);
                else out += "null";
                break;
            case datatype::bol: out += e.Status ? "true" : "false"; break;
            // The text goes in as it is, so it has to be valid JSON already; an empty one would
            // leave a key without a value.
            case datatype::json: out += e.Text.empty() ? "null" : e.Text; break;
            case datatype::formula: Object(e.SubFormula()); break;
            case datatype::list: List(e.ListFormulaDatas()); break;
            default: out += "null";
        }
    }
    void List(const Formula& elements) {
        // List elements have no key that a record could refer to, so meta is off for everything
        // inside the list, nested formulas included, and restored afterwards.
        const bool outerMeta = std::exchange(withMeta, false);
        out += '[';
        for (const Formula::Entry& e : elements.content->datas) {
            if (e != elements.content->datas.front()) out += ',';
            // A list directly inside a list isn't written out, which also ends the descent when a
            // list holds itself.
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

// Declared early because ElementOf and ReadMember call it for nested objects, while it calls
// ReadMember.
Formula ReadObject(const core::Json&);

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
    // For "<m12>name" the first non-digit is the '>' at 4, so the result starts at 5. "<m>name"
    // has no digits and "<m12" has no '>', so both come back unchanged.
    const std::size_t end = key.starts_with("<m") ? key.find_first_not_of("0123456789", 2) : 0;
    return end > 2 && end < key.size() && key[end] == '>' ? key.substr(end + 1) : key;
}

void ReadRecord(FormulaData& e, const core::Json& record) {
    e.SetTag(record["tag"].text).SetUniID(record["uniID"].text);
    const core::Json& args = record["args"];
    for (std::size_t i = 0; i < args.keys.size(); ++i) e.AddArg(args.keys[i], args.items[i].text);
}

// The records of "#meta" by the name of their entry.
class MetaRecords {
public:
    explicit MetaRecords(const core::Json* m) : meta(m) {
        if (!meta || meta->keys.size() <= 32) return;  // for a few keys, scanning is faster
        // The index holds views and pointers into the meta object, which has to outlive it
        // unchanged. Of repeated keys, emplace keeps the first.
        for (std::size_t i = 0; i < meta->keys.size(); ++i) index.emplace(meta->keys[i], &meta->items[i]);
    }
    const core::Json* Find(std::string_view key) const {
        if (index.empty()) return meta ? meta->Find(key) : nullptr;
        const auto found = index.find(key);
        return found == index.end() ? nullptr : found->second;
    }

private:
    const core::Json* meta;
    std::unordered_map<std::string_view, const core::Json*> index;
};

Formula ReadObject(const core::Json& object) {
    Formula f;
    const core::Json* meta = object.Find(metakey);
    const MetaRecords records(meta);
    for (std::size_t i = 0; i < object.keys.size(); ++i) {
        const std::string& key = object.keys[i];
        if (&object.items[i] == meta) continue;
        const std::size_t count = f.Count();
        ReadMember(f, meta ? GetNormalKey(key) : key, object.items[i]);
        // A null member adds no entry, so there is nothing to give a record to, and f[count] would
        // throw. The new entry is taken by position because a lookup by name could find an earlier
        // one of the same name.
        if (f.Count() == count) continue;
        // Uses the full key with its number, as the records are stored under it.
        if (const core::Json* record = records.Find(key)) ReadRecord(f[count], *record);
    }
    return f;
}

}  // namespace

std::string Formula::PassToJson(bool withMeta) const {
    FormulaWriter writer(withMeta);
    writer.Object(*this);
    return std::move(writer.out);
}

Formula Formula::JsonToFormula(std::string_view text) {
    // Empty text isn't valid JSON but stands for nothing saved, so it gives an empty formula
    // instead of reaching the parser.
    return text.empty() ? Formula() : JsonObjectToFormula(core::Json::Parse(text, "formula"));
}
Formula Formula::JsonObjectToFormula(const core::Json& object) {
    if (!object.IsObject()) throw std::runtime_error("formula: expected a JSON object");
    return ReadObject(object);
}
std::vector<Formula> Formula::JsonToFormulas(std::string_view text) {
    std::vector<Formula> formulas;
    if (text.empty()) return formulas;
    const core::Json list = core::Json::Parse(text, "formulas");
    if (!list.IsList()) throw std::runtime_error("formulas: expected a JSON array");
    for (const core::Json& element : list.items) formulas.push_back(JsonObjectToFormula(element));
    return formulas;
}

}  // namespace Service

namespace FormulaToolsService::Json {

using Service::Formula;

namespace {

// The formula and all non-empty ones nested in it, each only once, since formulas can contain themselves.
std::vector<Formula> WithNested(const Formula& top) {
    std::vector<Formula> all{top};
    // Runs by index because the vector grows during the loop. If a holds b and b holds a, the list
    // becomes a, b and stops there, since handles to the same formula compare equal.
    for (std::size_t i = 0; i < all.size(); ++i)
        for (const Formula::Entry& e : std::vector(all[i].GetFormulaDatas()))
            if (const Formula nested = e->SubFormula(); nested.Count() && std::ranges::find(all, nested) == all.end())
                all.push_back(nested);
    return all;
}

}  // namespace

std::string CleaningMeta(std::string_view, const Formula& f) { return f.PassToJson(true); }

std::string FormulasToJsonArray(const std::vector<Formula>& formulas, bool isMeta) {
    std::string out = "[";
    // The opening bracket alone has length 1, and each formula adds at least "{}", so a longer
    // text means that a comma is due.
    for (const Formula& f : formulas) out.append(out.size() > 1 ? "," : "").append(f.PassToJson(isMeta));
    return out += ']';
}

std::string FormulaToJsonArray(const Formula& f) {
    std::vector<Formula> nested;
    // Entries without a formula yield an empty one, so the array has one element per entry, {} for
    // these.
    for (const Formula::Entry& e : f.GetFormulaDatas()) nested.push_back(e->SubFormula());
    return FormulasToJsonArray(nested, false);
}

void CleaningJunkMeta(const Formula& top) {
    // The nested formulas are collected before anything is removed, so those below a removed entry
    // are still visited. The changes reach the caller's formula, because handles share their
    // content.
    for (Formula& f : WithNested(top)) {
        if (f[metakey].isHave) {
            engine::LogError("CleaningJunkMeta Find Found!!");
            f.DesFormula(metakey);
        }
        for (const Formula::Entry& e : f.GetFormulaDatas())
            if (e->SubFormula().Count()) engine::LogInfo("CLEAN : " + e->Name);
    }
}

std::string CleaningJunkMeta(std::string_view json) {
    // Reading and writing again does the cleaning: the reader drops the meta object and the key
    // numbers, and PassToJson without meta adds none. The loop only logs.
    const Formula f = Formula::JsonToFormula(json);
    for (const Formula::Entry& e : f.GetFormulaDatas())
        engine::LogError("CLEAN : " + e->Name + " ----  " + (e->Name == metakey ? "False" : "True"));
    return f.PassToJson();
}

void ChangeKey(const Formula& top) {
    // All entries of one formula take the same name, the String in that formula's own
    // LocalContent; a lookup by that name then finds just the first.
    for (const Formula& f : WithNested(top))
        for (const Formula::Entry& e : f.GetFormulaDatas()) e->Rename(f.LocalContent().String);
}

}  // namespace FormulaToolsService::Json
