/*
 * Gathers zoom input into a target field of view and lets the camera glide towards it. Each kind
 * of input goes through Change(); Step() then limits the target and moves the camera, even while
 * zooming is switched off.
 */
#include "foundation/scene/TouchZoom_.h"

#include "engine/Time.h"
#include "engine/input/Input.h"
#include "engine/widgets/Pointer.h"
#include "engine/widgets/TextEntry.h"

void TouchZoom_::Wake() {
    isZooming = false;
    def = fieldOfView = cam ? cam->fieldOfView : 60;
}

void TouchZoom_::Change(float degrees) {
    userActive = true;
    fieldOfView += degrees;
}

void TouchZoom_::Step() {
    const auto& touches = engine::GetTouches();
    if (touches.empty()) isZooming = false;
    if (isCanZoom && isViewCanZoom) {
        if (touches.size() == 2) {
            isZooming = true;
            // Subtracting this frame's moves gives the previous distance. Fingers spreading from
            // 200 to 300 pixels change the target by -100 * 0.005 = -0.5 degrees, which zooms in.
            const engine::Vec2 now = touches[0].position - touches[1].position, before = now - (touches[0].move - touches[1].move);
            Change((before.Length() - now.Length()) * delta);
        }
        if (const float wheel = engine::GetWheel(); wheel != 0 && !engine::IsPointerOnInterface())
            Change(wheel > 0 ? -delta * 20 : delta * 20);
        // The arrow keys belong to a text field while one is selected.
        if (!engine::TextEntry::Selected())
            for (const auto& [key, way] : {std::pair{engine::Key::up, -1.f}, {engine::Key::down, 1.f}})
                if (engine::IsKeyHeld(key)) Change(way * 12 * engine::RealStep());
    }
    fieldOfView = std::min(std::max(fieldOfView, min), max);
    if (cam) cam->fieldOfView = engine::Mix(cam->fieldOfView, fieldOfView, engine::Clamp01(engine::GameStep() * speed));
}
