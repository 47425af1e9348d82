// Moves an object in the world with the pointer, at a constant distance from the camera.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/draw/Camera.h"
#include "engine/widgets/Pointer.h"

class DragObject : public engine::Behaviour, public engine::PointerHooks {
public:
    engine::Ref<engine::Camera> camera;
    engine::Ref<engine::Node> DragThis;
    bool isLock_x = false, isLock_y = false, isLock_z = false;
    float deltaFoce = 1;
    engine::Vec3 StartPost;
    bool isDown = false;

    void Start() override;
    void OnPress() override;
    void OnDrag(engine::Vec2) override;
    FIELDS_AFTER(engine::Behaviour, camera, DragThis, isLock_x, isLock_y, isLock_z, deltaFoce, StartPost);

private:
    bool CanDrag() const;
    engine::Vec3 GetPointerInWorld() const;
    engine::Vec3 screenPoint, offset;
};
