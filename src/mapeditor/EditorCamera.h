// The camera of the map editor. The wheel, two fingers and the page keys zoom; dragging the ground moves the view.
#pragma once
#include "engine/draw/Camera.h"

class EditorCamera : public engine::Behaviour {
public:
    engine::Ref<engine::Camera> eye;

    void ShowBoard(engine::Vec2 size);   // fits it between the palettes
    void Follow(engine::Vec3 place);     // scrolls to this place if it isn't visible

    void Step() override;
    FIELDS_AFTER(engine::Behaviour, eye);

private:
    void Zoom(float steps);  // moves the camera up and back, or nearer
    void Drag();
    float UnitsPerPixel() const;

    engine::Vec2 from;  // where the ground was pressed
    bool isPressed = false, isDragging = false;
};
