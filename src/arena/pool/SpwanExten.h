// Lets the clips of an animated object spawn two effects at its place.
// No template uses it yet; it is kept for future ones.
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
