// One language of the game: its name, its fonts, and the few texts that are needed before any table is loaded.
#pragma once
#include <string>

#include "engine/Math.h"
#include "engine/draw/Texture.h"
#include "foundation/settings/LanguageType.h"
#include "gamedata/language/FontContainer.h"

struct Language {
    std::string Name;             // in the language itself
    std::string BuildinLanguage;  // JSON: key to text
    LanguageType languageType{};
    bool isEnable = false;
    engine::Asset<engine::Texture> Icon;
    engine::Vec2 Spacing;  // between letters and lines
    ::FontContainer FontContainer;

    std::string GetLanguageBuildin(std::string_view key) const;  // the key when there is none
    FIELDS(Name, BuildinLanguage, languageType, isEnable, Icon, Spacing, FontContainer);
};
