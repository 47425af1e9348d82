// Reports what is under the pointer when it is pressed, held or released, and marks the place with a node of its own, "Ray_".
// No template uses it yet; it is kept for future ones.
#pragma once
#include "arena/probe/LayerMask.h"
#include "engine/CallList.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "engine/widgets/inside/Pick.h"

namespace probe {

class Raycast2D_MonitorClick_ : public engine::Behaviour {
public:
    ENUM_IN_CLASS(Input_Monitor_Type, Click, ClickDown, ClickUp)

    static inline engine::Vec3 CustomCameraVectorPoint;  // added to the pointer's place
    static inline engine::Ref<Raycast2D_MonitorClick_> _instan;  // the last that started
    static inline engine::Ref<engine::Node> _ObjRaycasyHit, _ObjRaycasyMover2D;  // what was hit last; the mark

    TypeIgnoreMask TypeIgnoreMask_{};
    std::string LayerMask_;
    engine::Ref<engine::Camera> camera_;
    Input_Monitor_Type InputMonitor_Type_{};
    engine::CallList Hit_Enter;

    void Start() override {
        _instan = this;
        _ObjRaycasyMover2D = engine::CreateNode("Ray_");
    }
    void Step() override {
        const bool isNow = InputMonitor_Type_ == Input_Monitor_Type::Click       ? engine::IsPointerHeld()
                           : InputMonitor_Type_ == Input_Monitor_Type::ClickDown ? engine::IsPointerPressed()
                                                                                 : engine::IsPointerReleased();
        if (!isNow || !camera_) return;
        const engine::Vec3 at = engine::Vec3{engine::GetPointer().x, engine::GetPointer().y, 0} + CustomCameraVectorPoint;
        const engine::Hit hit =
            engine::PickAlong(camera_->ToWorld({at.x, at.y, 0}), camera_->ToWorld({at.x, at.y, 1000}), MaskOf(TypeIgnoreMask_, LayerMask_));
        if (_ObjRaycasyMover2D) _ObjRaycasyMover2D->SetPosition(hit.node ? engine::Vec3{hit.point.x, hit.point.y, 0} : engine::Vec3());
        if (!hit.node) return;
        _ObjRaycasyHit = hit.node;
        Hit_Enter.Run({.node = hit.node});
    }

    FIELDS_AFTER(engine::Behaviour, TypeIgnoreMask_, LayerMask_, camera_, InputMonitor_Type_, Hit_Enter);
};

}  // namespace probe
