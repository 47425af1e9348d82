// One entry of a Formula: a name, a value of one kind, and, where someone gave them, a tag, an id and arguments.
//
//     if (f["hp"].isHave) Heal(f["hp"].Value);              // reading never fails: what is missing reads as empty
//     f.AddFormula("hit", 3).SetTag("fire").AddArg("by", "trap");
//     f.GetFormula("hp")->SetValue(80);                     // changing one that is there
//
// Setting a value also sets the kind. Formulas share their entries, so a change is seen wherever the entry is.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"
#include "foundation/formula/Any.h"
#include "foundation/text/StringDefine.h"

namespace Service {

class Formula;
struct FormulaContent;
struct LocalPackageContent;

class FormulaData {
public:
    ENUM_IN_CLASS(datatype, none, num, nums, str, bol, vector, transform, enums, formula, obj, json, list, formulaData);

    struct argsData {
        std::string argName;
        std::optional<std::string> argData;
        bool operator==(const argsData&) const = default;
    };

    explicit FormulaData(std::string_view name = {});
    FormulaData(std::string_view name, const Any& value);  // the kind follows the value
    ~FormulaData();
    FormulaData(const FormulaData&) = delete;

    // To be read as they stand, whatever the kind.
    const std::string& Name = name;
    const std::string& Text = text;
    const double& Value = value;
    const bool& Status = status;
    const bool& isHave = present;  // false for what a lookup did not find
    const std::string& Tag = tag;
    const std::string& uniID = id;

    datatype GetDataType() const { return kind; }
    std::int32_t ValueInt() const;               // towards zero, within the range
    const std::vector<double>& Range() const;    // read from the text when no numbers were set
    Formula SubFormula() const;                  // made empty when there is none
    Formula ListFormulaDatas() const;            // the elements of a list, as unnamed entries
    const Any& Object() const { return object; }
    // The text as a member of the enumeration, or the fallback.
    template <core::NamedEnum E> E Enum(E fallback) const { return String::ToEnum(text, fallback); }
    // The value by its kind: double, std::string, bool, Formula, the object, or none.
    Any GetDataByType() const;

    FormulaData& Rename(std::string_view v) { return name = v, *this; }
    FormulaData& SetTag(std::string_view v) { return tag = v, *this; }
    FormulaData& SetUniID(std::string_view v) { return id = v, *this; }
    FormulaData& SetNewUniID();  // a fresh key
    FormulaData& SetText(std::string_view v) { return text = v, SetKind(datatype::str); }
    FormulaData& SetJson(std::string_view v) { return text = v, SetKind(datatype::json); }
    FormulaData& SetValue(double v) { return value = v, SetKind(datatype::num); }
    FormulaData& SetRange(std::vector<double> v) { return range = std::move(v), SetKind(datatype::nums); }
    FormulaData& SetStatus(bool v) { return status = v, SetKind(datatype::bol); }
    FormulaData& SetObject(Any v) { return object = std::move(v), SetKind(datatype::obj); }
    FormulaData& SetSubFormula(const Formula&);
    FormulaData& SetListFormulaDatas(const Formula&);

    // Takes the value and keeps the kind; throws std::invalid_argument when the value is of another type.
    void UpdateData(const Any&);
    double Relative(double increase);  // adds to a number
    void AddList(const Any& element);  // to an entry made by Formula::AddList

    // Named texts beside the value; names may repeat, lookups take the first.
    template <class T>
    FormulaData& AddArg(std::string_view name, const T& data) {
        return args.push_back({std::string(name), String::TextOf(data)}), *this;
    }
    FormulaData& AddArgs(const std::vector<argsData>& more) { return args.insert(args.end(), more.begin(), more.end()), *this; }
    String::StringDefine GetArg(std::string_view name) const;
    String::StringDefine GetArgAnyCase(std::string_view name) const;
    bool isHaveArg(std::string_view name) const { return FindArg(name); }
    bool UpdateArg(std::string_view name, std::string_view data);  // false when there is none of that name
    template <class T> void AddOrUpdateArg(std::string_view name, const T& data) {
        if (!UpdateArg(name, String::TextOf(data))) AddArg(name, data);
    }
    void RemoveArg(std::string_view name);
    const std::vector<argsData>& GetArgs() const { return args; }

    LocalPackageContent& LocalContent();  // scratch values, never written or sent

private:
    friend class Formula;
    friend struct FormulaContent;

    // A nested formula that holds this very entry is not kept alive by it, or neither would ever go.
    struct Nested {
        std::shared_ptr<FormulaContent> owned;
        std::weak_ptr<FormulaContent> outer;
        std::shared_ptr<FormulaContent> Get() const { return owned ? owned : outer.lock(); }
    };

    static const FormulaData& Missing();  // what a lookup by [] gives when there is nothing
    FormulaData& SetKind(datatype k) { return kind = k, *this; }
    const argsData* FindArg(std::string_view name) const;
    Nested Hold(const Formula&) const;
    Formula Open(Nested&) const;  // a new one when nothing is there yet

    std::string name, text, tag, id;
    double value = 0;
    datatype kind = datatype::none;
    bool status = false, present = false;
    mutable std::vector<double> range;
    mutable Nested formula, list;
    Any object;
    std::vector<argsData> args;
    std::unique_ptr<LocalPackageContent> local;
};

}  // namespace Service
