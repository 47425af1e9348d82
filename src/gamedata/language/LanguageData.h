// One text of the loaded language: a short form, the name, and a long one, the description. Both may contain marks in
// braces, which are resolved at the first reading and cached:
//
//     {$count}   a value given by the caller            {@act_9}    the name of another text
//     {d@act_9}  the description of another text        {#Price}    a cell of the row that the text belongs to
//     {f#value}  a number of that row's formula         [n] [t]     a new line, a wide space
#pragma once
#include <map>
#include <memory>
#include <optional>

#include "gamedata/GameDataTable.h"

enum class LanguageType;
struct Language;

class LanguageData {
public:
    using LanguageType = ::LanguageType;
    using Language = ::Language;
    using Row = std::shared_ptr<LanguageData>;
    struct LanguageOption {};
    struct LanguageFomula {  // the formula entries that a description can show
        static constexpr std::string_view duration = "duration", value = "value";
    };

    explicit LanguageData(std::string_view id);

    const std::string& ID() const { return m_ID; }
    LanguageType UsingLanguageType() const { return m_LanguageType; }  // the language when the row was made
    const std::vector<LanguageOption>& Options() const { return m_Options; }
    const std::optional<std::map<std::string, engine::Color>>& TextColors() const { return m_TextColors; }

    std::string Name();         // the ID when there is none
    std::string Description();
    std::string NameWithAssignedValue(std::string_view value);
    std::string DescriptionWithAssignedValue(std::string_view value);
    std::string NameWithAssignedValues(const std::map<std::string, std::string>& values) const;
    std::string DescriptionWithAssignedValues(const std::map<std::string, std::string>& values) const;

    void PushGameData(const GameData&);  // the row that the text belongs to

    static engine::Color GetColorFromString(std::string_view code);  // "#FFC428" or "FFC428"; white for another text

    static void InitDataTable(const GameDataTable&);
    static Row GetLanguageData(std::string_view ID);  // never none: a missing key gives a row whose text is the key
    static const std::vector<Row>& LanguageDatas() { return m_LanguageDatas; }

private:
    std::string m_ID, m_Name, m_Description, m_optionString;
    LanguageType m_LanguageType;
    std::optional<GameData> m_gamedata;
    std::optional<Service::Formula> m_Formula;
    std::vector<LanguageOption> m_Options;
    std::optional<std::map<std::string, engine::Color>> m_TextColors;
    static inline std::vector<Row> m_LanguageDatas;
};
