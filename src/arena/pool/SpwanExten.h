// Lets the clips of an animated thing call up two effects where it stands.
// No template of the game has one today: it is there for those to come.
#pragma once
#include "engine/Node.h"
#include "gamedata/store/StoreObject.h"

class SpwanExten : public engine::Behaviour {
public:
    StoreObject StartSpwan, EndSpwan;

    void OnStartSpwan() { StartSpwan.PoolEffectAt(GetNode(), 5); }
    void OnEndSpwan() { EndSpwan.PoolEffectAt(GetNode(), 5); }

    FIELDS_AFTER(engine::Behaviour, StartSpwan, EndSpwan);
    CALLS(OnStartSpwan, OnEndSpwan);
};
