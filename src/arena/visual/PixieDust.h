// Shows sparkles wherever the pointer is pressed.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "arena/pool/PoolManager.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"

class PixieDust : public engine::Behaviour {
public:
    float destime = 1;  // seconds that a sparkle lives
    engine::Asset<engine::Template> pPixieDust;
    engine::Ref<engine::Camera> cam;

    void Step() override {
        if (!engine::IsPointerPressed() || !pPixieDust || !cam) return;
        if (!group) group = PoolManager::CreateNewPoolGroup(pPixieDust->GetRoot(), GetNode());
        constexpr float depth = 10;
        const engine::Vec2 pointer = engine::GetPointer();
        if (PoolObj* sparkle = PoolManager::SpawParent(pPixieDust->GetRoot(), GetNode(), destime))
            sparkle->GetNode()->SetPosition(cam->ToWorld({pointer.x, pointer.y, depth}));
    }

    FIELDS_AFTER(engine::Behaviour, destime, pPixieDust, cam);

private:
    engine::Ref<PoolGroup> group;
};
