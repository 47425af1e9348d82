// Catalogues of the game that are no tables.
#pragma once
#include "engine/Behaviour.h"
#include "gamedata/language/Language.h"

class StoreGame : public engine::Behaviour {
public:
    std::vector<Language> Languages;
    FIELDS_AFTER(engine::Behaviour, Languages);
};
