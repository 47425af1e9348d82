// Zooms a camera with two fingers, the wheel, or the keys. Up zooms in.
#pragma once
#include "engine/draw/Camera.h"

class TouchZoom_ : public engine::Behaviour {
public:
    static inline bool isZooming = false;  // by two fingers

    engine::Ref<engine::Camera> cam;
    float delta = 0.005f;     // degrees per pixel; a notch of the wheel counts as twenty pixels
    float min = 0, max = 60;  // field of view
    float speed = 4;          // how fast the camera follows
    float fieldOfView = 0;    // the target value
    bool userActive = false;  // the player has zoomed since the view was last changed
    bool isCanZoom = true, isViewCanZoom = true;

    void OnReset() { fieldOfView = def; }

    void Wake() override;
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, cam, delta, min, max, speed);

private:
    void Change(float degrees);
    float def = 0;
};
