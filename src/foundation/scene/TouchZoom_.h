// Zooms a camera: two fingers, the wheel, or the keys. Up comes nearer.
#pragma once
#include "engine/draw/Camera.h"

class TouchZoom_ : public engine::Behaviour {
public:
    static inline bool isZooming = false;  // two fingers are at it

    engine::Ref<engine::Camera> cam;
    float delta = 0.005f;     // degrees for a pixel; a notch of the wheel counts as twenty
    float min = 0, max = 60;  // field of view
    float speed = 4;          // how fast the picture follows
    float fieldOfView = 0;    // where it goes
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
