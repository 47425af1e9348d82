#include "ui/language/LanguageLabelService.h"

#include "engine/Node.h"

void LanguageLabelService::Refresh() {
    m_lastkey = languageKey;
    if (!label) label = GetNode()->Get<engine::Label>();
    if (!label) return;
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

void LanguageLabelService::UpdateFont(LanguageLabelService& service) {
    const Language *language = LanguageTools::LanguageUsing(), *english = LanguageTools::LanguageMaster();
    if (!service.label || !language || !english) return;
    const int slot = english->FontContainer.FindFontIndex(service.label->font);
    if (slot >= 0 && slot < int(language->FontContainer.Fonts.size())) service.label->font = language->FontContainer.Fonts[std::size_t(slot)].Font;
    if (!service.isSpacingFixSize) return;
    service.label->spacingX = std::int32_t(language->Spacing.x);
    service.label->spacingY = std::int32_t(language->Spacing.y);
}
