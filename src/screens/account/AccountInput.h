// An input field of the account pages. Below it stands its rule, ticked once the input meets it, or the error in what was typed.
//
//     if (!password->IsLongPassword()) return password->Awake(LanguageTools::LoadDescription("regis_shortpass"));
#pragma once
#include "core/Utf8.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/TextEntry.h"

inline constexpr std::size_t shortestPassword = 8;  // in characters, for new accounts

class AccountInput : public engine::Behaviour {
public:
    engine::Ref<engine::TextEntry> entry;
    engine::Ref<engine::Node> error;
    engine::Ref<engine::Label> reason;
    engine::OptionalRef<engine::Label> rule;
    engine::OptionalRef<engine::Node> check;
    engine::OptionalRef<engine::Image> eye;  // shows whether a password can be read
    std::string hint;                        // key of the text in an empty field
    engine::Color open, kept;                // colours of the rule, before and after it is met

    std::string GetText() const { return entry->GetText(); }
    void SetText(std::string_view text) { entry->SetText(text); }
    void Awake(const std::string& why);  // marks it as wrong, until something else is typed
    void ShowRule(bool isKept);
    bool IsLongPassword() const { return core::ToCodePoints(GetText()).size() >= shortestPassword; }
    void OnEye();

    void Wake() override;
    FIELDS_AFTER(engine::Behaviour, entry, error, reason, rule, check, eye, hint, open, kept);
    CALLS(OnEye);

private:
    bool isRuleKept = false;
};
