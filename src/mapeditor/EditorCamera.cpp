/*
 * Moves a camera that looks down on the board at 45 degrees. Step reads the input of each frame
 * and turns it into Zoom or Drag, while ShowBoard and Follow place the camera on request. All of
 * them rely on the fixed angle: height and distance follow from each other, and going up by some
 * amount means going back by the same.
 */
#include "mapeditor/EditorCamera.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/Window.h"
#include "engine/input/Input.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/TextEntry.h"

namespace {

constexpr float lowest = 5, highest = 90;
constexpr float slope = 0.7071f;                       // the camera looks down at 45 degrees
constexpr float freeWidth = 0.6f, freeHeight = 0.74f;  // share of a 16:9 screen left free by palettes and tools
constexpr float widest = 16 / 9.f;
constexpr float shakyShare = 0.015f;                   // how far a tap may move, as a share of the screen's height

}  // namespace

void EditorCamera::ShowBoard(engine::Vec2 size) {
    const float seen = 2 * std::tan(eye->fieldOfView / 2 * 3.14159f / 180);  // visible height at a distance of 1
    // The largest of three distances wins: the one that fits the width, the one that fits the
    // foreshortened depth, and 12. For a 7 x 4 board at a field of view of 60 degrees these are
    // about 6.5, 4.5 and 12, so the camera stands 8.5 high.
    const float distance = std::max({(size.x + 1) / (seen * widest * freeWidth), (size.y * slope + 1) / (seen * freeHeight), 12.f});
    const float below = 0.045f * distance;  // makes room for the tools at the lower edge
    GetNode()->SetLocalPosition({0, distance * slope, -distance * slope - below});
}

void EditorCamera::Follow(engine::Vec3 place) {
    const engine::Vec3 pixel = eye->ToScreen(place);
    const float x = pixel.x / float(engine::GetScreenWidth()), y = pixel.y / float(engine::GetScreenHeight());
    // Inside this part of the screen the view stays still, so it doesn't jump with each step of
    // the cursor.
    if (x > 0.25f && x < 0.78f && y > 0.2f && y < 0.9f) return;
    const float up = GetNode()->GetLocalPosition().y;
    // At 45 degrees, standing as far back as the camera is high puts a place on the ground in the
    // centre.
    GetNode()->SetLocalPosition({place.x, up, place.z - up});
}

float EditorCamera::UnitsPerPixel() const {
    const float distance = GetNode()->GetLocalPosition().y / slope;
    return 2 * distance * std::tan(eye->fieldOfView / 2 * 3.14159f / 180) / float(std::max(engine::GetScreenHeight(), 1));
}

void EditorCamera::Zoom(float steps) {
    const engine::Vec3 now = GetNode()->GetLocalPosition();
    // Limits the height first and moves back by what is left: from 88, 5 steps give only 2 up and
    // 2 back.
    const float up = std::clamp(now.y + steps, lowest, highest) - now.y;
    GetNode()->SetLocalPosition(now + engine::Vec3{0, up, -up});
}

void EditorCamera::Drag() {
    if (engine::IsPointerPressed()) {
        // A press that begins on the interface never becomes a drag, even if the pointer leaves it
        // while held.
        isPressed = !engine::IsPointerOnInterface();
        isDragging = false;
        from = engine::GetPointer();
    }
    if (!engine::IsPointerHeld()) isPressed = false;
    if (!isPressed) return;
    // Once past the threshold it stays a drag until the next press, even if the pointer returns to
    // its start.
    isDragging = isDragging || (engine::GetPointer() - from).Length() > shakyShare * float(engine::GetScreenHeight());
    if (!isDragging) return;
    const engine::Vec2 move = engine::GetPointerMove() * UnitsPerPixel();
    // The ground is foreshortened by the slope, so vertical movement covers more of it per pixel.
    GetNode()->SetLocalPosition(GetNode()->GetLocalPosition() - engine::Vec3{move.x, 0, move.y / slope});
}

void EditorCamera::Step() {
    if (engine::TextEntry::Selected()) return;
    if (const auto& touches = engine::GetTouches(); touches.size() == 2) {
        // Subtracting each finger's move gives the gap of the frame before. Fingers moving apart
        // make the difference negative, which brings the camera nearer.
        const engine::Vec2 now = touches[0].position - touches[1].position, before = now - (touches[0].move - touches[1].move);
        // Otherwise the finger that remains after a pinch would go on dragging.
        isPressed = false;
        return Zoom((before.Length() - now.Length()) * UnitsPerPixel());
    }
    if (const float wheel = engine::GetWheel(); wheel != 0 && !engine::IsPointerOnInterface()) Zoom(wheel);
    if (engine::IsKeyPressed(engine::Key::pageUp)) Zoom(1);
    if (engine::IsKeyPressed(engine::Key::pageDown)) Zoom(-1);
    Drag();
}
