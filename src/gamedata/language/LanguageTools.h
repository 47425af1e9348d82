// Every text that a player reads, by key, in the player's language.
//
//     LanguageTools::LoadName("popup_buy");                       // the key itself when there is no such text
//     LanguageTools::LoadDescription("popup_rewards", {"3", name});
//     LanguageTools::LoadFromBuildin("err_maintenance");          // before the tables are loaded
#pragma once
#include <concepts>
#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "core/Above.h"
#include "gamedata/language/LanguageData.h"

namespace GameReward {
struct RewardData;
}

class LanguageTools {
public:
    using Texts = std::vector<std::string>;
    using Values = std::map<std::string, std::string>;
    using Row = LanguageData::Row;

    static constexpr std::string_view symbolAssignValue = "$", symbolAssignName = "@", symbolAssignDescription = "d@",
                                      symbolAssignValueFromRowData = "#", symbolAssignValueFromFormula = "f#";

    // The language in use: the one chosen, else the build's own.
    static const Language* LanguageUsing();
    static LanguageType LanguageUsingType();
    static const Language* LanguageMaster();  // English: its fonts are those of the templates
    static const Language* LanguageSaved();   // none until the player has chosen one
    static const Language* GetLanguage(LanguageType);
    static const Language* GetLanguage(std::string_view typeName);
    static const std::vector<const Language*>& LanguagesEnables();  // to choose from
    // A hard refresh rebuilds everything on the screen; otherwise only the texts are reloaded.
    static void ChangeLanguage(const Language&, bool isHardRefresh);

    static Row LoadLanguage(std::string_view ID, const GameData* row = nullptr);
    static std::string LoadName(std::string_view ID);
    static std::string LoadName(std::string_view ID, std::string_view value);
    static std::string LoadName(std::string_view ID, std::string_view key, std::string_view value) {
        return LoadName(ID, Values{{std::string(key), std::string(value)}});
    }
    static std::string LoadName(std::string_view ID, const Values&);
    static std::string LoadName(const Row&);
    static std::string LoadName(const Row&, std::string_view value);
    static void LoadNames(Texts& IDs);  // replaces each by its name
    static std::string LoadDescription(std::string_view ID, const Texts& values = {});
    static std::string LoadDescription(const Row&, const Texts& values = {});
    // With values by key. A template, so that a list in braces always selects the overload with texts above.
    static std::string LoadDescription(const Row& row, const std::same_as<Values> auto& values) { return DescriptionByKey(row, values); }
    static std::string LoadDescription(std::string_view ID, const std::same_as<Values> auto& values) {
        return DescriptionByKey(LoadLanguage(ID), values);
    }
    static void LoadDescriptions(Texts& IDs);
    static std::string LoadDescriptionReward(const GameReward::RewardData&);  // "You got 100 × Coins."
    static std::string LoadFromBuildin(std::string_view key);

    // The contents of the marks of one kind, in order: "a" and "b" for "{@a} or {@b}".
    static Texts NamesOf(std::string_view symbol, std::string_view text);
    // One pass over a text. Values fill the "$" marks in order; the last value fills the remaining marks.
    static std::string AssignText(std::string_view symbol, std::string rawtext, std::string_view rawkey, const Texts& values = {});
    static std::string AssignTextByKeyDict(std::string rawtext, const Values&);
    static std::string AssignTextWithFormula(std::string rawtext, const Service::Formula&);
    static std::string AssignTextWithRowData(std::string rawtext, const GameData&);

    static void Reset();  // clears what was derived from settings and catalogue

    // src/app fills these in.
    static inline core::Above<void()> HardRefresh, UpdateLanguage;

private:
    static std::string DescriptionByKey(const Row&, const Values&);
    static inline std::optional<LanguageType> m_Language;
    static inline std::optional<std::vector<const Language*>> m_LanguagesEnables;
};

// Shortcuts that leave the marks for values unresolved.
struct LanguageService {
    static LanguageData::Row GetLanguageData(std::string_view key) { return LanguageTools::LoadLanguage(key); }
    static std::string GetLanguageName(std::string_view key) { return GetLanguageData(key)->Name(); }
    static std::string GetLanguageDescription(std::string_view key) { return GetLanguageData(key)->Description(); }
};
