// Turns its node towards a camera: its own, the main one, or the one that shows the arena. What lies on the ground stays there,
// and only turns so that one can read it.
#pragma once
#include "engine/draw/Camera.h"

class lookAtCamera : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Camera> camera;
    bool isFindMainCamera = false, isLying = false;

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, camera, isFindMainCamera, isLying);
};
