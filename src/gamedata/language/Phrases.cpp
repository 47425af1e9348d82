/*
 * Fills two loaded texts by key, so that each language sets its own order and punctuation. Append
 * passes the whole list so far as one value.
 */
#include "gamedata/language/Phrases.h"

#include "gamedata/language/LanguageTools.h"

std::string Phrases::About(std::string_view name, std::string_view value) {
    return LanguageTools::LoadName("about", LanguageTools::Values{{"name", std::string(name)}, {"value", std::string(value)}});
}

void Phrases::Append(std::string& names, std::string_view name) {
    names = names.empty() ? std::string(name)
                          : LanguageTools::LoadName("and_more", LanguageTools::Values{{"names", names}, {"name", std::string(name)}});
}
