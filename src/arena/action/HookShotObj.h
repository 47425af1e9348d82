// The rope from a flying hook back to the hero who shot it.
#pragma once
#include "engine/draw/FlatLine.h"

class HookShotObj : public engine::Behaviour {
public:
    engine::Ref<engine::FlatLine> line;
    engine::Ref<engine::Node> begin;  // at the hook
    engine::OptionalRef<engine::Node> OnHitEffect;
    engine::OptionalRef<engine::Node> origin;  // the hero's end of the rope

    void Init(engine::Node* holder) { origin = holder; }
    void PlayOnHitEffect() {
        if (OnHitEffect) OnHitEffect->SetActive(true);
    }
    void Step() override {
        if (line && begin) line->SetPoints({begin->GetPosition(), (origin ? origin : begin)->GetPosition()});
    }

    FIELDS_AFTER(engine::Behaviour, line, begin, OnHitEffect, origin);
    CALLS(PlayOnHitEffect);
};
