// Moves a node to the place of a destination while that is shown, and back when it disappears: a marker that makes room.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/motion/Tweens.h"

class FollowTransform : public engine::Behaviour {
public:
    struct DestinationObject {
        engine::Ref<engine::Node> transform;
        engine::OptionalRef<engine::TweenPosition> tween;  // none: the one on its node
        bool isCheckTween = false;                 // moves when the tween has come to its end, not when the node is shown
        engine::Vec3 position;                     // where the moved node goes
        FIELDS(transform, tween, isCheckTween, position);
    };
    DestinationObject Original;  // the node that moves; none: this one
    std::vector<DestinationObject> Destination;

    bool isReferencedAll() const;
    void ReferenceByList(const std::vector<engine::Node*>&);

    void Start() override;
    void Step() override;

    FIELDS_AFTER(engine::Behaviour, Original, Destination);

private:
    void GoTo(std::size_t);
    void Return();

    engine::Vec3 position_original;
    std::size_t m_focus = std::size_t(-1);
    bool isUp = false;
};
