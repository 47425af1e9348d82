// Hides a node for a moment while it is being set up, then shows it and removes itself.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Scene.h"
#include "engine/Time.h"
#include "engine/draw/MeshRenderer.h"

class RefreshSceneNode : public engine::Behaviour {
public:
    float Duration = 0;  // seconds
    engine::OptionalRef<engine::Node> target, trans;  // not its own node, which would never reappear
    engine::OptionalRef<engine::MeshRenderer> render;

    void Refresh(bool isShown) const {
        if (target) target->SetActive(isShown);
        if (trans) trans->SetActive(isShown);
        if (render) render->SetEnabled(isShown);
    }
    void Start() override { Refresh(false); }
    void Step() override {
        run += engine::GameStep();
        if (run < Duration) return;
        Refresh(true);
        engine::Destroy(this);
    }
    FIELDS_AFTER(engine::Behaviour, Duration, target, trans, render);

private:
    float run = 0;
};
