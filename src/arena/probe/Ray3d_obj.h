// Casts a ray at things that take the pointer, and reports what enters and leaves it.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "arena/probe/LayerMask.h"
#include "engine/CallList.h"
#include "engine/widgets/inside/Pick.h"

namespace probe {

class Ray3d_obj : public engine::Behaviour {
public:
    TypeIgnoreMask TypeIgnoreMask_{};
    std::string LayerMask_;
    engine::Vec3 Diraction{0, 0, 1}, TargetStart;  // in the world
    bool isParentThisTransform = true;             // starts at this node, in its forward direction
    float rang = 10;
    engine::CallList OnHit, OnOut, OnStay;

    engine::Node* Target() const { return _objTargetHit.Get(); }
    void reStart() { layerMask = MaskOf(TypeIgnoreMask_, LayerMask_); }
    void Start() override { reStart(); }

    void Step() override {
        if (isParentThisTransform) {
            TargetStart = GetNode()->GetPosition();
            Diraction = GetNode()->GetRotation() * engine::Vec3{0, 0, 1};
        }
        engine::Node* hit = engine::PickAlong(TargetStart, TargetStart + Diraction * rang, layerMask).node.Get();
        const bool isNew = hit != _objTargetHit.Get();
        _objTargetHit = hit;
        if (hit && (isNew || !isHit)) OnHit.Run({.node = hit});
        if (hit) OnStay.Run({.node = hit});
        else if (isHit) OnOut.Run({.node = GetNode()});
        isHit = hit;
    }

    FIELDS_AFTER(engine::Behaviour, TypeIgnoreMask_, LayerMask_, Diraction, TargetStart, isParentThisTransform, rang, OnHit, OnOut, OnStay);
    CALLS(reStart);

private:
    engine::Ref<engine::Node> _objTargetHit;
    std::int32_t layerMask = -1;
    bool isHit = false;
};

}  // namespace probe
