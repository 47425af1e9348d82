/*
 * Writes and reads record fields by name, using the type description that lists each field's name,
 * type and offset. ToClass picks a route by the kind of the field: formulas go through JSON or
 * straight into a list of numbers, and plain values become a core::Loose for core::SetField. The
 * rest removes or switches nodes in a Transforms list.
 */
#include "foundation/tools/Var.h"

#include <charconv>

#include "core/Json.h"
#include "core/Loose.h"
#include "engine/Log.h"
#include "engine/Scene.h"
#include "foundation/formula/Formula.h"
#include "foundation/tools/ObjectDefine.h"

namespace Service::Var {
namespace {

using core::Kind;

core::Loose LooseOf(const Any& value) {
    // For a text the result is built from a view of it, so the value must outlive the conversion.
    if (const auto* text = value.Get<std::string>()) return std::string_view(*text);
    if (const auto* flag = value.Get<bool>()) return *flag;
    if (Tools::ObjectDefine::IsNumeric(value)) return Tools::ObjectDefine::NumericToDouble(value);
    if (value.IsNone()) return {};
    throw std::invalid_argument("the field takes a plain value");
}

const core::Field* FindField(const core::Type& t, std::string_view key) {
    for (const core::Field& f : t.fields)
        if (f.name == key) return &f;
    return nullptr;
}

// Tables sometimes quote numbers, so texts are converted too. Anything else is left out.
Formula WithNumbers(const Formula& formula, std::string_view key) {
    Formula numbers;
    for (const Formula::Entry& e : formula.GetFormulaDatas()) {
        // Entries that aren't texts pass through unchanged, whatever their type.
        if (e->GetDataType() != Formula::datatype::str) {
            numbers.AddFormula(e);
            continue;
        }
        double number = 0;
        const char* end = e->Text.data() + e->Text.size();
        const auto [stopped, error] = std::from_chars(e->Text.data(), end, number);
        // The whole text has to be used up: "12" becomes 12, while "12px" stops early and an empty
        // text gives an error, so both are logged and dropped.
        if (error == std::errc() && stopped == end) numbers.AddFormula(e->Name, number);
        else engine::LogError(std::string(key) + '.' + e->Name + " is not a number: " + e->Text);
    }
    return numbers;
}
bool IsNumber(Kind kind) { return kind == Kind::i32 || kind == Kind::i64 || kind == Kind::f32 || kind == Kind::f64; }

}  // namespace

void ToClass(void* target, const core::Type& type, std::string_view key, const Any& value) {
    const core::Field* field = FindField(type, key);
    if (!field) return;
    // Plain pointer arithmetic, so target must really be an object of the described type.
    void* place = static_cast<char*>(target) + field->offset;
    const auto* formula = value.Get<Formula>();
    const bool isNumbers = field->type->kind == Kind::list && field->type->element->kind == Kind::f64;
    if (isNumbers || field->type->kind == Kind::dict) {
        if (!formula) throw std::invalid_argument(std::string(key) + " takes a formula");
        if (!isNumbers)
            return core::ReadJson((IsNumber(field->type->element->kind) ? WithNumbers(*formula, key) : *formula).PassToJson(), place,
                                  *field->type, {.file = key});
        // The cast relies on isNumbers: a list whose elements are f64 is taken to be a
        // std::vector<double>.
        auto& numbers = *static_cast<std::vector<double>*>(place);
        numbers.clear();
        // Takes the entries in order and drops their names; the old contents are replaced, not
        // extended.
        for (const Formula::Entry& e : formula->GetFormulaDatas()) numbers.push_back(e->Value);
    } else if (field->type->kind == Kind::list) {
        // Lists of other elements can't be filled this way; the field keeps its contents and the
        // call returns normally.
        engine::LogError(std::string(key) + " : list <-> " + (formula ? "Formula" : "value") + " - True-False");
    } else if (formula && (field->type->kind == Kind::record || field->type->kind == Kind::json)) {
        core::ReadJson(formula->PassToJson(), place, *field->type, {.file = key});
    } else {
        core::SetField(target, type, key, LooseOf(value));
    }
}

const void* GetClass(const void* target, const core::Type& type, std::string_view key, const core::Type& wanted) {
    const core::Field* field = FindField(type, key);
    // Types are compared by address, without conversion. The template overload depends on this
    // check when it casts the returned pointer.
    if (!field || field->type != &wanted) throw std::invalid_argument("no such field: " + std::string(key));
    return static_cast<const char*>(target) + field->offset;
}

void Transforms::Remove(std::string_view name, bool isDestoryObjectInTrans) {
    // Goes backwards to meet the last match first. The test comes before the decrement takes
    // effect, so 3 elements are visited as 2, 1, 0 and an empty list not at all.
    for (std::size_t i = list.size(); i-- > 0;) {
        if (list[i].name != name) continue;
        if (isDestoryObjectInTrans) engine::Destroy(list[i].transform);
        list.erase(list.begin() + std::ptrdiff_t(i));
        return;
    }
}
void Transforms::RemoveAll(bool isDestoryObjectInTrans) {
    if (isDestoryObjectInTrans)
        for (const Trans& t : list) engine::Destroy(t.transform);
    list.clear();
}
engine::Node* Transforms::Active(std::string_view name, bool isActive) {
    // A missing name gives a default reference, hence a null node, which is returned without
    // switching anything.
    engine::Node* node = Get(name).Get();
    if (node) node->SetActive(isActive);
    return node;
}

}  // namespace Service::Var
