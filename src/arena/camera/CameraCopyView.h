// Lets the camera of this node see as another one does.
// No template of the game has one today: it is there for those to come.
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
