// Puts a node to the place of a destination as long as that one is shown, and back when it is gone: a marker that makes room.
// No template of the game has one today: it is there for those to come.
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
    DestinationObject Original;  // what moves; none: the own node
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
