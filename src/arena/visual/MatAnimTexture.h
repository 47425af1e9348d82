// Gives a material one picture after the other, in a loop.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/Time.h"
#include "engine/draw/MeshRenderer.h"

class MatAnimTexture : public engine::Behaviour {
public:
    engine::Asset<engine::Material> mat;  // none: that of its own node only
    std::vector<engine::Asset<engine::Texture>> imgs;
    float speed = 2;  // pictures a second
    bool move = true;

    void Change() {
        auto* renderer = GetNode()->Get<engine::MeshRenderer>();
        engine::Material* shown = mat ? mat.Get() : renderer ? renderer->GetOwnMaterial() : nullptr;
        if (!shown || imgs.empty()) return;
        index = (index + 1) % imgs.size();
        shown->SetTexture(imgs[index].Get());
    }
    void Step() override {
        if (!move || (time += engine::GameStep() * speed) < 1) return;
        time = 0;
        Change();
    }

    FIELDS_AFTER(engine::Behaviour, mat, imgs, speed, move);
    CALLS(Change);

private:
    float time = 0;
    std::size_t index = 0;
};
