// One entry of a Formula: a name, a value of one kind, and optionally a tag, an ID and arguments.
//
//     if (f["hp"].isHave) Heal(f["hp"].Value);              // reading never fails: missing entries read as empty
//     f.AddFormula("hit", 3).SetTag("fire").AddArg("by", "trap");
//     f.GetFormula("hp")->SetValue(80);                     // changes an existing entry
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
    FormulaData(std::string_view name, const Any& value);  // the value determines the kind
    ~FormulaData();
    FormulaData(const FormulaData&) = delete;

    // Read-only access, for any kind.
    const std::string& Name = name;
    const std::string& Text = text;
    const double& Value = value;
    const bool& Status = status;
    const bool& isHave = present;  // false for what a lookup did not find
    const std::string& Tag = tag;
    const std::string& uniID = id;

    datatype GetDataType() const { return kind; }
    std::int32_t ValueInt() const;               // rounded towards zero, and limited to the type's range
    const std::vector<double>& Range() const;    // read from the text when no numbers were set
    Formula SubFormula() const;                  // created empty when there is none
    Formula ListFormulaDatas() const;            // the elements of a list, as unnamed entries
    const Any& Object() const { return object; }
    // The enumerator named by the text, or the fallback.
    template <core::NamedEnum E> E Enum(E fallback) const { return String::ToEnum(text, fallback); }
    // The value by its kind: double, std::string, bool, Formula, the object, or none.
    Any GetDataByType() const;

    FormulaData& Rename(std::string_view v) { return Set(name, v, kind); }
    FormulaData& SetTag(std::string_view v) { return Set(tag, v, kind); }
    FormulaData& SetUniID(std::string_view v) { return Set(id, v, kind); }
    FormulaData& SetNewUniID();  // generates a new one
    FormulaData& SetText(std::string_view v) { return Set(text, v, datatype::str); }
    FormulaData& SetJson(std::string_view v) { return Set(text, v, datatype::json); }
    FormulaData& SetValue(double v) { return Set(value, v, datatype::num); }
    FormulaData& SetRange(std::vector<double> v) { return Set(range, std::move(v), datatype::nums); }
    FormulaData& SetStatus(bool v) { return Set(status, v, datatype::bol); }
    FormulaData& SetObject(Any v) { return Set(object, std::move(v), datatype::obj); }
    FormulaData& SetSubFormula(const Formula&);
    FormulaData& SetListFormulaDatas(const Formula&);

    // Takes the value and keeps the kind; throws std::invalid_argument when the value is of another type.
    void UpdateData(const Any&);
    double Relative(double increase);  // adds to a number
    void AddList(const Any& element);  // to an entry made by Formula::AddList

    // Named texts beside the value; names may repeat, lookups take the first.
    template <class T>
    FormulaData& AddArg(std::string_view name, const T& data) {
        args.push_back({std::string(name), String::TextOf(data)});
        return *this;
    }
    FormulaData& AddArgs(const std::vector<argsData>& more) {
        args.insert(args.end(), more.begin(), more.end());
        return *this;
    }
    String::StringDefine GetArg(std::string_view name) const;
    String::StringDefine GetArgAnyCase(std::string_view name) const;
    bool isHaveArg(std::string_view name) const { return FindArg(name); }
    bool UpdateArg(std::string_view name, std::string_view data);  // false if there is none with that name
    template <class T> void AddOrUpdateArg(std::string_view name, const T& data) {
        if (!UpdateArg(name, String::TextOf(data))) AddArg(name, data);
    }
    void RemoveArg(std::string_view name);
    const std::vector<argsData>& GetArgs() const { return args; }

    LocalPackageContent& LocalContent();  // scratch values, never written or sent

private:
    friend class Formula;
    friend struct FormulaContent;

    // An entry doesn't keep a nested formula alive that contains the entry itself, since neither would ever be freed.
    struct Nested {
        std::shared_ptr<FormulaContent> owned;
        std::weak_ptr<FormulaContent> outer;
        std::shared_ptr<FormulaContent> Get() const { return owned ? owned : outer.lock(); }
    };

    static const FormulaData& Missing();  // result of a failed lookup by []
    template <class T, class V> FormulaData& Set(T& field, V&& newValue, datatype newKind) {
        field = std::forward<V>(newValue);
        kind = newKind;
        return *this;
    }
    const argsData* FindArg(std::string_view name) const;
    Nested Hold(const Formula&) const;
    Formula Open(Nested&) const;  // creates the formula if it is missing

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
