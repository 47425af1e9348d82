/*
 * Stores an entry's value in a separate field for each sort of data, with `kind` naming the one
 * that counts; setting one leaves the others as they were. Nested formulas and lists go in through
 * Hold, which decides whether the entry owns them or only refers to them weakly, and come out
 * through Open, which creates an empty one on demand.
 */
#include "foundation/formula/FormulaData.h"

#include <cmath>
#include <limits>
#include <stdexcept>

#include "core/Letters.h"
#include "foundation/formula/FormulaContent.h"
#include "foundation/text/String.h"
#include "foundation/text/UniKey.h"
#include "foundation/tools/ObjectDefine.h"

namespace Service {
namespace {

template <class T> const T& Need(const Any& value, std::string_view entry) {
    if (const T* v = value.Get<T>()) return *v;
    throw std::invalid_argument("the entry " + std::string(entry) + " holds a value of another type");
}

}  // namespace

FormulaData::FormulaData(std::string_view name) : name(name) {}
// Defined here because destroying `local` needs the complete LocalPackageContent, which the header
// only declares.
FormulaData::~FormulaData() = default;

FormulaData::FormulaData(std::string_view name, const Any& v) : FormulaData(name) {
    if (v.IsNone()) return;
    switch (Tools::ObjectDefine::DefineType(v)) {
        case datatype::str: SetText(*v.Get<std::string>()); break;
        case datatype::num: SetValue(Tools::ObjectDefine::NumericToDouble(v)); break;
        case datatype::bol: SetStatus(*v.Get<bool>()); break;
        case datatype::formula: SetSubFormula(*v.Get<Formula>()); break;
        case datatype::obj: SetObject(v); break;
        default: break;  // entries never have this kind
    }
    present = true;
}

const FormulaData& FormulaData::Missing() {
    static const FormulaData missing;
    return missing;
}

std::int32_t FormulaData::ValueInt() const {
    using Limits = std::numeric_limits<std::int32_t>;
    // NaN and out-of-range values are dealt with before the cast, whose result would be undefined
    // for them. 3.9 gives 3, -3.9 gives -3 and 3e9 gives 2147483647.
    if (std::isnan(value)) return 0;
    return value >= Limits::max() ? Limits::max() : value <= Limits::min() ? Limits::min() : std::int32_t(value);
}

const std::vector<double>& FormulaData::Range() const {
    if (range.empty() && !text.empty()) range = String::PassStringToRange(text);
    return range;
}

Formula FormulaData::Open(Nested& nested) const {
    if (auto held = nested.Get()) return Formula(std::move(held));
    Formula made;
    // Keeps the new formula, so that what a caller adds to it is found by the next call. The
    // Missing entry is left out because all failed lookups share it, and an addition after one
    // miss would appear in every other.
    if (this != &Missing()) nested.owned = made.content;
    return made;
}

Formula FormulaData::SubFormula() const { return Open(formula); }
Formula FormulaData::ListFormulaDatas() const { return Open(list); }

FormulaData::Nested FormulaData::Hold(const Formula& f) const {
    f.content->isNested = true;
    // An attached entry may already lie inside f, and owning f would then close a ring that is
    // never freed, so it gets a weak link. For an unattached entry, Formula::AddFormula does this
    // when the entry joins a list.
    if (present && f.content->Reaches(*this)) return {{}, f.content};
    return {f.content, {}};
}

FormulaData& FormulaData::SetSubFormula(const Formula& f) {
    return Set(formula, Hold(f), datatype::formula);
}

FormulaData& FormulaData::SetListFormulaDatas(const Formula& f) {
    return Set(list, Hold(f), datatype::list);
}

FormulaData& FormulaData::SetNewUniID() { return SetUniID(String::RandomUniKey(0, true)); }

Any FormulaData::GetDataByType() const {
    switch (kind) {
        case datatype::num: return value;
        case datatype::str: return text;
        case datatype::bol: return status;
        case datatype::formula: return SubFormula();
        case datatype::obj: return object;
        case datatype::list: return ListFormulaDatas();
        default: return {};
    }
}

void FormulaData::UpdateData(const Any& v) {
    const bool isNone = v.IsNone();
    switch (kind) {
        case datatype::str: text = isNone ? std::string() : Need<std::string>(v, name); break;
        case datatype::num: value = isNone ? 0 : Need<double>(v, name); break;
        case datatype::bol: status = Tools::ObjectDefine(v).Bool(); break;
        case datatype::obj: object = v; break;
        case datatype::formula:
            // A value that is no Formula is ignored here without an exception, so callers that
            // want one check beforehand, as AddOrUpdateFormula does.
            if (const auto* f = v.Get<Formula>()) SetSubFormula(*f);
            break;
        default: break;
    }
}

double FormulaData::Relative(double increase) {
    if (kind == datatype::num) value += increase;
    return value;
}

void FormulaData::AddList(const Any& element) {
    // This doesn't set the kind. On an entry that isn't a list already, the elements would be
    // stored, but GetDataByType and the JSON writer would pass over them.
    if (!element.IsNone()) ListFormulaDatas().AddFormula(std::make_shared<FormulaData>("", element));
}

const FormulaData::argsData* FormulaData::FindArg(std::string_view argName) const {
    for (const argsData& a : args)
        if (a.argName == argName) return &a;
    return nullptr;
}

String::StringDefine FormulaData::GetArg(std::string_view argName) const {
    const argsData* a = FindArg(argName);
    return a ? a->argData.value_or("") : "";
}

String::StringDefine FormulaData::GetArgAnyCase(std::string_view argName) const {
    for (const argsData& a : args)
        if (core::SameButCase(a.argName, argName)) return a.argData.value_or("");
    return {};
}

bool FormulaData::UpdateArg(std::string_view argName, std::string_view data) {
    auto* a = const_cast<argsData*>(FindArg(argName));
    if (a) a->argData = data;
    return a;
}

void FormulaData::RemoveArg(std::string_view argName) {
    // The distance from the start of the vector turns the found pointer into an index; later
    // arguments of the same name stay.
    if (const argsData* a = FindArg(argName)) args.erase(args.begin() + (a - args.data()));
}

LocalPackageContent& FormulaData::LocalContent() {
    if (!local) local = std::make_unique<LocalPackageContent>();
    return *local;
}

}  // namespace Service
