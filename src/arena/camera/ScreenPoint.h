// Keeps something over a place of the world: on the interface, or where another camera sees it at the same spot.
//
//     hint->GetNode()->SetPosition(ScreenPoint::GetWorldPositionToNGUI(*view->CameraActing(), block));
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widgets/Root.h"

class ScreenPoint : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Camera> cam;  // sees the target
    engine::OptionalRef<engine::Node> target;
    bool isOtherCamera = false, isNgui = false;
    engine::OptionalRef<engine::Camera> otherCam;
    engine::OptionalRef<engine::Node> moveOtherObj;  // placed there for the other camera
    engine::OptionalRef<engine::Node> move;          // placed there on the interface

    static engine::Vec3 GetWorldPositionToOtherCam(const engine::Camera& main, const engine::Node& target, const engine::Camera& other) {
        return other.ToWorld(main.ToScreen(target.GetPosition()));
    }
    static engine::Vec3 GetWorldPositionToNGUI(const engine::Camera& main, const engine::Node& target) {
        const engine::Root* root = engine::Root::Get();
        return root ? root->FromWorld(target.GetPosition(), main) : engine::Vec3();
    }

    void Step() override {
        if (!cam || !target) return;
        if (isOtherCamera && otherCam && moveOtherObj) moveOtherObj->SetPosition(GetWorldPositionToOtherCam(*cam, *target, *otherCam));
        if (isNgui && move) move->SetPosition(GetWorldPositionToNGUI(*cam, *target));
    }

    FIELDS_AFTER(engine::Behaviour, cam, target, isOtherCamera, isNgui, otherCam, moveOtherObj, move);
};
