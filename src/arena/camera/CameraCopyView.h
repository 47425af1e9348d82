// Copies the view settings of another camera to that of this node.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/draw/Camera.h"

class CameraCopyView : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Camera> camera;

    void Step() override {
        auto* own = camera ? GetNode()->Get<engine::Camera>() : nullptr;
        if (!own) return;
        own->isOrthographic = camera->isOrthographic;
        own->fieldOfView = camera->fieldOfView;
        own->near = camera->near;
        own->far = camera->far;
    }
    FIELDS_AFTER(engine::Behaviour, camera);
};
