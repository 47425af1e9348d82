// One language that the game speaks: its name, the few texts that must work before any table is there, its fonts.
#pragma once
#include <optional>

#include "engine/Math.h"
#include "engine/draw/Texture.h"
#include "engine/text/Font.h"
#include "foundation/settings/LanguageType.h"

// The fonts of a language. Labels are authored with those of English; another language puts its own of the same place
// into them.
struct FontContainer {
    struct FontData {
        std::string Name;
        engine::Asset<engine::Font> Font;
        FIELDS(Name, Font);
    };
    std::vector<FontData> Fonts{{"Header", {}}, {"Body1", {}}, {"Body2", {}}};

    int FindFontIndex(const engine::Asset<engine::Font>& font) const {  // -1 when there is none
        for (std::size_t i = 0; i < Fonts.size(); ++i)
            if (Fonts[i].Font == font) return int(i);
        return -1;
    }
    FIELDS(Fonts);
};

struct Language {
    std::string Name;             // as its own speakers write it
    std::string BuildinLanguage;  // JSON: key to text
    LanguageType languageType{};
    bool isEnable = false;
    engine::Asset<engine::Texture> Icon;
    engine::Vec2 Spacing;  // between letters and lines
    ::FontContainer FontContainer;

    std::string GetLanguageBuildin(std::string_view key) const;  // the key when there is none
    FIELDS(Name, BuildinLanguage, languageType, isEnable, Icon, Spacing, FontContainer);
};
