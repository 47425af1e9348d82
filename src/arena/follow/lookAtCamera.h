// Turns its node towards a camera: its own, the main one, or the one that shows the arena. Things that lie on the ground stay
// flat and only turn to be readable.
#pragma once
#include "engine/draw/Camera.h"

class lookAtCamera : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Camera> camera;
    bool isFindMainCamera = false, isLying = false;

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, camera, isFindMainCamera, isLying);
};
