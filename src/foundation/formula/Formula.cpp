/*
 * Carries out the list operations of a Formula, a light handle over a shared FormulaContent, so a
 * change through one handle shows in its copies. Lookups scan from the front, and the `present`
 * flag tells an attached entry from the blank one that a miss returns. Entries that already exist
 * join the list through AddFormula(const Entry&), which sets that flag and weakens links back to
 * this formula, so that a formula containing itself can still be freed.
 */
#include "foundation/formula/Formula.h"

#include <algorithm>
#include <stdexcept>

#include "core/Letters.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/SavedValues.h"
#include "foundation/formula/FormulaContent.h"
#include "foundation/text/String.h"
#include "foundation/tools/CakeRandom.h"
#include "foundation/tools/ObjectDefine.h"
#include "foundation/tools/Var.h"

namespace Service {
namespace {

// Each miss gets a fresh entry, since callers may write to it; with one shared blank, a value set
// after one miss would show up in the next.
Formula::Entry Unattached() { return std::make_shared<FormulaData>(); }

template <class F> std::vector<Formula::Entry> Which(const std::vector<Formula::Entry>& entries, F&& wanted) {
    std::vector<Formula::Entry> found;
    std::copy_if(entries.begin(), entries.end(), std::back_inserter(found), [&](const Formula::Entry& e) { return wanted(*e); });
    return found;
}

}  // namespace

// Compares addresses, not names, and follows owned links alone. Weak links lead back up to a
// containing formula, so following them could recurse forever.
bool FormulaContent::Reaches(const FormulaData& wanted) const {
    const auto reaches = [&](const std::shared_ptr<FormulaContent>& c) { return c && c->Reaches(wanted); };
    return std::ranges::any_of(datas,
                               [&](const auto& e) { return e.get() == &wanted || reaches(e->formula.owned) || reaches(e->list.owned); });
}

// Walks the owned links below the entry. Example: f.AddFormula("self", f) first gives the new
// entry an owned link to f; here that link equals `outer` and becomes weak, so f doesn't keep
// itself alive.
void FormulaContent::Loosen(FormulaData& entry, const std::shared_ptr<FormulaContent>& outer) {
    for (FormulaData::Nested* nested : {&entry.formula, &entry.list}) {
        if (nested->owned == outer) *nested = {{}, outer};
        else if (nested->owned)
            for (const auto& e : nested->owned->datas) Loosen(*e, outer);
    }
}

Formula::Formula() : content(std::make_shared<FormulaContent>()) {}

// Lookups.

const FormulaData& Formula::operator[](std::string_view name) const {
    for (const Entry& e : content->datas)
        if (e->name == name) return *e;
    return FormulaData::Missing();
}
FormulaData& Formula::operator[](std::size_t position) const { return *content->datas.at(position); }
std::size_t Formula::Count() const { return content->datas.size(); }
std::vector<Formula::Entry>& Formula::GetFormulaDatas() const { return content->datas; }

Formula::Entry Formula::GetFormula(std::string_view name) const {
    for (const Entry& e : content->datas)
        if (e->name == name) return e;
    return Unattached();
}
Formula::Entry Formula::GetFormula(std::string_view name, std::string_view tag) const {
    for (const Entry& e : content->datas)
        if (e->name == name && e->tag == tag) return e;
    return Unattached();
}
Formula::Entry Formula::GetFormulaAnyCase(std::string_view name) const {
    for (const Entry& e : content->datas)
        if (core::SameButCase(e->name, name)) return e;
    return Unattached();
}
std::vector<Formula::Entry> Formula::GetFormulas(std::string_view name) const {
    return Which(content->datas, [&](const FormulaData& e) { return e.name == name; });
}
std::vector<Formula::Entry> Formula::GetFormulas(std::string_view name, std::string_view tag) const {
    return Which(content->datas, [&](const FormulaData& e) { return e.name == name && e.tag == tag; });
}
std::vector<Formula::Entry> Formula::GetTag(std::string_view tag) const {
    return Which(content->datas, [&](const FormulaData& e) { return e.tag == tag; });
}
std::vector<Formula::Entry> Formula::GetAllisHaveArg(std::string_view argName) const {
    return Which(content->datas, [&](const FormulaData& e) { return e.isHaveArg(argName); });
}
Formula Formula::SplitTag(std::string_view tag) const {
    Formula part;
    part.AddFormulas(GetTag(tag));
    return part;
}

// Appends.

FormulaData& Formula::Append(std::string_view name) {
    // The entry lives behind its own pointer, so the returned reference survives growth of the
    // list. `present` is set before a caller can nest a formula in it, because Hold looks for
    // cycles only then.
    FormulaData& e = *content->datas.emplace_back(std::make_shared<FormulaData>(name));
    e.present = true;
    return e;
}
FormulaData& Formula::AddFormula(std::string_view name, const Formula& f) {
    const auto entry = std::make_shared<FormulaData>(name);
    // The entry is still unattached, so Hold doesn't look for a cycle yet; adding the entry
    // afterwards deals with links back to this formula.
    entry->SetSubFormula(f);
    return *AddFormula(entry);
}
Formula::Entry Formula::AddFormula(const Entry& entry) {
    if (!entry) return nullptr;
    if (content->isNested) FormulaContent::Loosen(*entry, content);
    entry->present = true;
    content->datas.push_back(entry);
    return entry;
}
Formula::Entry Formula::AddFormula(std::string_view name, const Any& value, datatype type) {
    if (value.IsNone()) return Unattached();
    const Tools::ObjectDefine typed(value);
    auto entry = std::make_shared<FormulaData>(name);
    switch (type) {
        case datatype::num: entry->SetValue(Tools::ObjectDefine::NumericToDouble(value)); break;
        case datatype::str: entry->SetText(typed.String()); break;
        case datatype::json: entry->SetJson(typed.String()); break;
        case datatype::obj: entry->SetObject(value); break;
        case datatype::bol:
            if (!value.Get<bool>()) throw std::invalid_argument("the entry " + entry->name + " needs a flag");
            entry->SetStatus(*value.Get<bool>());
            break;
        default: break;
    }
    return AddFormula(entry);
}
FormulaData& Formula::AddList(std::string_view name) { return Append(name).SetListFormulaDatas({}); }
// Takes the list by value, because f.AddFormulas(f) would otherwise append to the vector it is
// walking. Two present entries become four, the last two being the same entries again.
void Formula::AddFormulas(std::vector<Entry> entries) {
    for (const Entry& e : entries)
        if (e->present) AddFormula(e);
}

// Updates.

Formula::Entry Formula::AddOrUpdateFormula(std::string_view name, const Any& value) {
    const Entry entry = GetFormula(name);
    if (value.IsNone()) return entry;
    if (!entry->present) return AddFormula(std::make_shared<FormulaData>(name, value));
    // Flags and formulas are checked here because UpdateData doesn't throw for a value that is no
    // Formula and converts flags; it checks texts itself.
    const bool fits =
        entry->kind == datatype::bol ? value.Get<bool>() != nullptr : entry->kind != datatype::formula || value.Get<Formula>();
    if (!fits) throw std::invalid_argument("the entry " + entry->name + " holds a value of another type");
    if (entry->kind == datatype::num) entry->SetValue(Tools::ObjectDefine::NumericToDouble(value));
    else entry->UpdateData(value);
    return entry;
}
Formula::Entry Formula::AddOrUpdateFormula(std::string_view name, const Formula& f) {
    const Entry entry = GetFormula(name);
    if (!entry->present) return AddFormula(std::make_shared<FormulaData>(name, f));
    entry->SetSubFormula(f);
    return entry;
}
Formula::Entry Formula::AddOrUpdateFormula(const Entry& entry) {
    if (!entry) return nullptr;
    // Swaps the pointer in the list and leaves the old entry untouched, so whoever kept the old
    // one no longer sees this formula's changes.
    for (Entry& e : content->datas)
        if (e->name == entry->name) {
            if (content->isNested) FormulaContent::Loosen(*entry, content);
            return e = entry;
        }
    return AddFormula(entry);
}
// A name found here takes over only the value and keeps its tag and arguments; an unknown one gets
// the other formula's entry itself, shared from then on. A value of the wrong type can throw
// midway, leaving earlier updates in place.
void Formula::AddAndUpdateFormulas(const Formula& other) {
    for (const Entry& theirs : std::vector(other.content->datas)) {
        if (!theirs->present) continue;
        const Entry own = GetFormula(theirs->name);
        if (own->present) own->UpdateData(theirs->GetDataByType());
        else AddFormula(theirs);
    }
}
double Formula::Relative(std::string_view name, double increase) {
    const Entry entry = GetFormula(name);
    // A missing entry counts as 0: Relative("hp", 5) adds "hp" with 5 and returns 5, and a second
    // call returns 10.
    return entry->present ? entry->Relative(increase) : AddFormula(name, increase).value;
}

// Paths.

Formula::Entry Formula::GetSubPath(std::string_view path) const {
    if (path.empty()) return std::make_shared<FormulaData>("", *this);
    Formula level = *this;
    Entry entry;
    for (const std::string_view name : String::Split(path, '/')) {
        entry = level.GetFormula(name);
        // After a miss this is a new empty formula, so the walk needs no test and simply ends in
        // an entry that isn't present.
        level = entry->SubFormula();
    }
    return entry;
}
// Adds missing levels on the way: for "player/stats/hp" with only "player" there, "stats" is added
// as an empty formula and "hp" goes into it. Below a new level everything is missing too, so a
// refusal never leaves half-built levels behind.
Formula::Entry Formula::AddSubPath(std::string_view path, const Any& value) {
    const auto refuse = [] {
        engine::LogError("invalid path!");
        return nullptr;
    };
    std::vector<std::string_view> levels = String::Split(path, '/');
    const std::string_view last = levels.back();
    levels.pop_back();
    Formula level = *this;
    for (const std::string_view name : levels) {
        const FormulaData& entry = level[name];
        if (entry.present && entry.kind != datatype::formula) return refuse();
        level = entry.present ? entry.SubFormula() : level.AddFormula(name, Formula()).SubFormula();
    }
    if (level[last].kind == datatype::formula) return refuse();
    return level.AddOrUpdateFormula(last, value);
}
double Formula::RelativeSubPath(std::string_view path, double increase) {
    const Entry entry = GetSubPath(path);
    if (entry->present) return entry->Relative(increase);
    const Entry added = AddSubPath(path, increase);
    return added ? added->value : 0;
}

// Removals.

void Formula::DesAllFormula(std::string_view name) {
    // Copies the name, since the view may point into an entry that is destroyed while others are
    // still being compared.
    std::erase_if(content->datas, [name = std::string(name)](const Entry& e) { return e->name == name; });
}
void Formula::DesFormula(std::string_view name) {
    const auto at = std::ranges::find_if(content->datas, [&](const Entry& e) { return e->name == name; });
    if (at != content->datas.end()) content->datas.erase(at);
}
void Formula::DesFormula(const Entry& entry) {
    const auto at = std::ranges::find(content->datas, entry);
    if (at != content->datas.end()) content->datas.erase(at);
}
void Formula::DesFormulas(const Formula& other) {
    // Walks a copy, so f.DesFormulas(f) doesn't erase from the list it is reading. A name that
    // occurs twice in the other formula removes up to two entries here.
    for (const Entry& e : std::vector(other.content->datas)) DesFormula(e->name);
}
Formula Formula::DesFormulasAndCopy(const Formula& other) const {
    Formula rest;
    rest.AddFormulas(Which(content->datas, [&](const FormulaData& e) { return !other[e.name].present; }));
    return rest;
}
void Formula::Clear() { content->datas.clear(); }

void Formula::Shuffle() {
    auto& list = content->datas;
    // Position i trades places with one drawn from i onwards, and earlier positions are final. The
    // upper bound is one past the last index, so it has to be exclusive: three entries draw from
    // (0,3), (1,3) and (2,3).
    for (std::size_t i = 0; i < list.size(); ++i) std::swap(list[i], list[engine::RandomWhole(std::int32_t(i), std::int32_t(list.size()))]);
}
Formula::Entry Formula::OnCakeRandom() const {
    std::vector<double> chances;
    for (const Entry& e : content->datas) chances.push_back(e->value);
    // Entries that never held a number weigh 0. In an empty list at() throws for whatever index
    // comes back.
    return content->datas.at(CakeRandom::ChooseRandomIndex(chances));
}
// What JSON writes as null, such as objects, ranges and non-finite numbers, is skipped on reading
// and so is missing from the clone.
Formula Formula::Clone() const { return JsonToFormula(PassToJson()); }

void Formula::PassToClass(void* target, const core::Type& type) const {
    for (const Entry& e : content->datas) Var::ToClass(target, type, e->name, e->GetDataByType());
}

void Formula::SaveToLocal(std::string_view name) const {
    engine::GetSaved().SetText(std::string(name.empty() ? Nickname() : name) + "@formula.localsave", PassToJson());
}
Formula Formula::GetByLocal(std::string_view name) {
    const Formula f = JsonToFormula(engine::GetSaved().GetText(std::string(name) + "@formula.localsave"));
    // Lets a later SaveToLocal() without a name write back to the same key.
    f.Nickname() = name;
    return f;
}

std::string& Formula::Nickname() const { return content->nickname; }
LocalPackageContent& Formula::LocalContent() const {
    if (!content->local) content->local = std::make_unique<LocalPackageContent>();
    return *content->local;
}

}  // namespace Service
