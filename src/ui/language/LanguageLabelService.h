// Fills the label beside it with a text of the player's language, in the fonts of that language.
//
//     <Label name="title"><LanguageLabelService languageKey="shop_title"/></Label>
#pragma once
#include "engine/widgets/Label.h"
#include "gamedata/language/LanguageTools.h"

class LanguageLabelService : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Label> label;  // none: the one on the same node
    std::string languageKey;
    bool isDescription = false, isSpacingFixSize = false;
    bool isLoadFromBuildin = false;  // for screens that appear before the tables are loaded
    std::string m_lastkey;

    void Start() override { Refresh(); }
    void Refresh();

    static void UpdateLanguage(engine::Label*, std::string_view key, bool isDescription);
    static void UpdateLanguageFromBuildin(engine::Label*, std::string_view key);
    static void UpdateText(LanguageLabelService&, std::string_view text);
    // Replaces the English font that the label is authored with. Pages do this for all of their labels when they open.
    static void UpdateFont(LanguageLabelService&);
    static void UpdateFonts(const engine::Node& top);

    FIELDS_AFTER(engine::Behaviour, label, languageKey, isDescription, isSpacingFixSize, isLoadFromBuildin);
};
