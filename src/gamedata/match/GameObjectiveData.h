// What a play mode asks of its players, as the start of a match shows it. Authored in the registry.
#pragma once
#include "engine/Asset.h"
#include "engine/draw/Texture.h"

struct GameObjectiveData {
    std::string ID, LanguageKey;
    std::string RampageID;  // the feat that fulfils it; empty: none
    engine::Asset<engine::Texture> Icon;
    FIELDS(ID, LanguageKey, RampageID, Icon);
};
