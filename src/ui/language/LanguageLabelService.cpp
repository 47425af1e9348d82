/*
 * Puts translated text and matching fonts into labels. Refresh finds the label, picks the text by
 * key from the tables or the built-in texts, and then changes the font; the static methods do
 * single steps of this for other callers. Fonts are matched by their slot in the English list.
 */
#include "ui/language/LanguageLabelService.h"

#include "engine/Node.h"
#include "gamedata/language/Language.h"

void LanguageLabelService::Refresh() {
    m_lastkey = languageKey;
    if (!label) label = GetNode()->Get<engine::Label>();
    if (!label) return;
    // An empty key leaves the text as it is, but the font is still changed below.
    if (languageKey.empty()) {
    } else if (isLoadFromBuildin) {
        UpdateLanguageFromBuildin(label.Get(), languageKey);
    } else {
        UpdateLanguage(label.Get(), languageKey, isDescription);
    }
    UpdateFont(*this);
}

void LanguageLabelService::UpdateLanguage(engine::Label* label, std::string_view key, bool isDescription) {
    if (label) label->text = isDescription ? LanguageTools::LoadDescription(key) : LanguageTools::LoadName(key);
}
void LanguageLabelService::UpdateLanguageFromBuildin(engine::Label* label, std::string_view key) {
    if (label) label->text = LanguageTools::LoadFromBuildin(key);
}
void LanguageLabelService::UpdateText(LanguageLabelService& service, std::string_view text) {
    if (service.label && !text.empty()) service.label->text = text;
    UpdateFont(service);
}

namespace {

// A font in slot 2 of the English list becomes the one in slot 2 of the language. If the font is
// not in the English list, or the language has fewer slots, the label keeps it.
void TakeFontOf(const Language& language, const Language& english, engine::Label& label) {
    const int slot = label.font ? english.FontContainer.FindFontIndex(label.font) : 0;  // no font: that of headings
    if (slot >= 0 && slot < int(language.FontContainer.Fonts.size())) label.font = language.FontContainer.Fonts[std::size_t(slot)].Font;
}

}  // namespace

void LanguageLabelService::UpdateFonts(const engine::Node& top) {
    const Language *language = LanguageTools::LanguageUsing(), *english = LanguageTools::LanguageMaster();
    if (!language || !english || language == english) return;
    for (engine::Label* label : top.GetAllBelow<engine::Label>(true)) TakeFontOf(*language, *english, *label);
}

void LanguageLabelService::UpdateFont(LanguageLabelService& service) {
    const Language *language = LanguageTools::LanguageUsing(), *english = LanguageTools::LanguageMaster();
    // Unlike UpdateFonts, this goes on for English too, because the spacing below still has to be
    // set.
    if (!service.label || !language || !english) return;
    TakeFontOf(*language, *english, *service.label);
    if (!service.isSpacingFixSize) return;
    service.label->spacingX = std::int32_t(language->Spacing.x);
    service.label->spacingY = std::int32_t(language->Spacing.y);
}
