// One language in the list of the language page.
#pragma once
#include "engine/widgets/Label.h"
#include "gamedata/language/Language.h"

class LanguagePage;

class LanguageObj : public engine::Behaviour {
public:
    engine::Ref<engine::Label> lb_language;
    const Language* language = nullptr;
    engine::Ref<LanguagePage> master;

    void Init(const Language&, LanguagePage&);
    void OnSelectLanguage();

    FIELDS_AFTER(engine::Behaviour, lb_language);
    CALLS(OnSelectLanguage);
};
