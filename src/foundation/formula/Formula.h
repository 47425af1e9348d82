// Formula: an ordered list of named values, the common format of match events, room state, table cells and saves.
//
//     Formula hit;
//     hit.AddFormula("damage", 12).SetTag("fire");
//     hit.AddFormula("by", "trap");
//     Formula event;
//     event.AddFormula("hit", hit);                          // the same formula, not a copy
//     event["hit"].SubFormula()["damage"].Value;             // 12
//     event["heal"].isHave;                                  // false; a missed lookup reads as empty
//
// Names may repeat; a lookup takes the first. Copying a Formula gives a second handle to the same entries, and
// formulas can share entries; Clone() copies them. Main thread only.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "core/Json.h"
#include "foundation/formula/FormulaData.h"

namespace Service {

class Formula {
public:
    using Entry = std::shared_ptr<FormulaData>;
    using datatype = FormulaData::datatype;

    Formula();
    template <class T> Formula(std::string_view name, const T& value) : Formula() { AddFormula(name, value); }

    // Reading. A missing entry reads as empty.
    const FormulaData& operator[](std::string_view name) const;
    FormulaData& operator[](std::size_t position) const;  // throws std::out_of_range
    std::size_t Count() const;
    std::vector<Entry>& GetFormulaDatas() const;  // the list itself

    // Finding an entry to change or to keep. Never null: a miss gives a new entry that belongs to no formula.
    Entry GetFormula(std::string_view name) const;
    Entry GetFormula(std::string_view name, std::string_view tag) const;
    Entry GetFormulaAnyCase(std::string_view name) const;
    std::vector<Entry> GetFormulas(std::string_view name) const;
    std::vector<Entry> GetFormulas(std::string_view name, std::string_view tag) const;
    std::vector<Entry> GetTag(std::string_view tag) const;
    std::vector<Entry> GetAllisHaveArg(std::string_view argName) const;
    Formula SplitTag(std::string_view tag) const;  // shares the entries

    // Adding at the end, even if the name exists already.
    FormulaData& AddFormula(std::string_view name, std::string_view text) { return Append(name).SetText(text); }
    FormulaData& AddFormula(std::string_view name, const Formula& f);
    template <class T>
        requires std::is_arithmetic_v<T>
    FormulaData& AddFormula(std::string_view name, T value) {
        if constexpr (std::is_same_v<T, bool>) return Append(name).SetStatus(value);
        else return Append(name).SetValue(double(value));
    }
    FormulaData& AddFormula(std::string_view name, std::nullptr_t) = delete;
    Entry AddFormula(const Entry&);  // shares the entry
    Entry AddFormula(std::string_view name, const Any& value, datatype);
    FormulaData& AddList(std::string_view name);
    void AddFormulas(const Formula& other) { AddFormulas(other.GetFormulaDatas()); }
    void AddFormulas(std::vector<Entry> entries);  // skips missing ones

    // Changing the first entry of that name, or adding it. An entry keeps its kind; a value of another type throws
    // std::invalid_argument. An empty value changes nothing.
    Entry AddOrUpdateFormula(std::string_view name, const Any& value);
    Entry AddOrUpdateFormula(std::string_view name, const Formula& f);
    Entry AddOrUpdateFormula(const Entry&);
    void AddAndUpdateFormulas(const Formula& other);
    double Relative(std::string_view name, double increase);  // returns the new value

    // Paths such as "player/stats/hp".
    Entry GetSubPath(std::string_view path) const;
    Entry AddSubPath(std::string_view path, const Any& value);  // null if a level isn't a formula
    double RelativeSubPath(std::string_view path, double increase);

    // Removing.
    void DesAllFormula(std::string_view name);
    void DesFormula(std::string_view name);
    void DesFormula(const Entry&);
    void DesFormulas(const Formula& other);                     // one for each name in other
    Formula DesFormulasAndCopy(const Formula& other) const;     // returns the entries whose names aren't in other
    void Clear();

    void Shuffle();
    Entry OnCakeRandom() const;  // picks one at random, with the numbers as weights; throws std::out_of_range when empty
    Formula Clone() const;       // texts, numbers, flags, formulas and lists, without tags, ids and arguments

    // The short text of room properties and table cells: texts, numbers, flags and ranges. A text that cannot be
    // read gives an empty formula and a line in the log.
    std::string PassToString() const;
    static Formula TextSetup(std::string_view text);

    // JSON. With meta it includes everything, tags, IDs and arguments too. Readers throw std::runtime_error.
    std::string PassToJson(bool withMeta = false) const;
    core::Json PassToJsonObject(bool withMeta = false) const { return core::Json::Parse(PassToJson(withMeta)); }
    static Formula JsonToFormula(std::string_view text);
    static Formula JsonObjectToFormula(const core::Json&);
    static std::vector<Formula> JsonToFormulas(std::string_view text);

    // Sets every listed field of the record that an entry names, whatever the field's kind.
    template <core::Record T> void PassToClass(T& target) const { PassToClass(&target, core::Typed<T>::value); }
    void PassToClass(void* target, const core::Type&) const;

    // Saves the formula on this device under a name, or under its nickname; a missing one loads as empty.
    void SaveToLocal(std::string_view name = {}) const;
    static Formula GetByLocal(std::string_view name);

    std::string& Nickname() const;
    LocalPackageContent& LocalContent() const;  // scratch values, never written or sent

    // True for two handles to the same formula.
    friend bool operator==(const Formula&, const Formula&) = default;

private:
    friend class FormulaData;
    friend class FormulaWriter;
    explicit Formula(std::shared_ptr<FormulaContent> c) : content(std::move(c)) {}
    FormulaData& Append(std::string_view name);

    std::shared_ptr<FormulaContent> content;
};

}  // namespace Service
