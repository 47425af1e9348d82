// The view over an island that is being drawn. The wheel, two fingers and the page keys bring it nearer; whoever drags the
// ground moves it aside.
#pragma once
#include "engine/draw/Camera.h"

class EditorCamera : public engine::Behaviour {
public:
    engine::Ref<engine::Camera> eye;

    void ShowBoard(engine::Vec2 size);   // all of it, between the palettes
    void Follow(engine::Vec3 place);     // it comes into the picture, if it isn't there

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, eye);

private:
    void Zoom(float steps);  // up and back
    void Drag();
    float UnitsPerPixel() const;

    engine::Vec2 from;  // where the ground was pressed
    bool isPressed = false, isDragging = false;
};
