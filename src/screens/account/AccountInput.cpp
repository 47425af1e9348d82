/*
 * Runs one input field with its rule and its error, of which one is shown at a time. Awake puts
 * the error up, and the next change in the field takes it down and brings back the rule's last
 * state.
 */
#include "screens/account/AccountInput.h"

#include "engine/motion/Moves.h"
#include "gamedata/language/LanguageTools.h"

void AccountInput::Wake() {
    if (!hint.empty()) {
        entry->hint = LanguageTools::LoadName(hint);
        entry->SetText(entry->GetText());
    }
    entry->change.Add([this] {
        // Hidden first, because ShowRule leaves the rule alone while the error is up.
        error->SetActive(false);
        ShowRule(isRuleKept);
    });
    ShowRule(false);
}

void AccountInput::Awake(const std::string& why) {
    reason->text = why;
    error->SetActive(true);
    if (rule) rule->GetNode()->SetActive(false);
    if (check) check->SetActive(false);
    engine::ShakeScale(entry->label->GetNode(), {0.15f, 0.15f, 0.15f}, 0.25f);
}

void AccountInput::ShowRule(bool isKept) {
    isRuleKept = isKept;
    if (!rule || error->IsActiveSelf()) return;
    rule->GetNode()->SetActive(true);
    rule->color = isKept ? kept : open;
    if (check) check->SetActive(isKept);
}

void AccountInput::OnEye() {
    entry->isHidden = !entry->isHidden;
    entry->SetText(entry->GetText());
    if (eye) eye->sprite = engine::Load<engine::Sprite>(entry->isHidden ? "marks/eye" : "marks/hidden");
}
