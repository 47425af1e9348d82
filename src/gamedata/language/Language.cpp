/*
 * Parses the JSON of each language type once, at the first question, and keeps it in a static map
 * for the rest of the run.
 */
#include "gamedata/language/Language.h"

#include <map>

#include "core/Json.h"

std::string Language::GetLanguageBuildin(std::string_view key) const {
    static std::map<LanguageType, core::Json> read;
    const auto [at, isNew] = read.try_emplace(languageType);
    if (isNew && !BuildinLanguage.empty()) at->second = core::Json::Parse(BuildinLanguage, "built-in texts of " + Name);
    const std::string text = at->second[key].Text();
    return text.empty() ? std::string(key) : text;
}
