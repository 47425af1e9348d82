// The objectives of a play mode, as shown at the start of a match. Authored in the registry.
#pragma once
#include "engine/Asset.h"
#include "engine/draw/Texture.h"

struct GameObjectiveData {
    std::string ID, LanguageKey;
    std::string RampageID;  // the feat that fulfils it; empty: none
    engine::Asset<engine::Texture> Icon;
    FIELDS(ID, LanguageKey, RampageID, Icon);
};
