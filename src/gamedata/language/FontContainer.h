// The fonts of a language. Labels are authored with those of English; another language replaces them by its own fonts at the
// same index.
#pragma once
#include <string>
#include <vector>

#include "engine/Asset.h"
#include "engine/text/Font.h"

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
