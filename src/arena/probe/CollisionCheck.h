// Reports that something touches this node, and remembers what touched it last. There are no physics here: the code that moves
// things has to call Hit, Stay and Out.
#pragma once
#include "engine/CallList.h"
#include "engine/Node.h"

namespace probe {

class CollisionCheck : public engine::Behaviour {
public:
    bool isUseTrigger = false;  // also reports things that only pass through
    engine::CallList onEnter_, onStay_, onExit_;

    void Hit(engine::Node* other, bool isTrigger = false) { Tell(Enter_, onEnter_, other, isTrigger); }
    void Stay(engine::Node* other, bool isTrigger = false) { Tell(Stay_, onStay_, other, isTrigger); }
    void Out(engine::Node* other, bool isTrigger = false) { Tell(Exit_, onExit_, other, isTrigger); }
    engine::Node* getEnter() const { return Enter_.Get(); }
    engine::Node* getStay() const { return Stay_.Get(); }
    engine::Node* getExit() const { return Exit_.Get(); }

    FIELDS_AFTER(engine::Behaviour, isUseTrigger, onEnter_, onStay_, onExit_);

private:
    void Tell(engine::Ref<engine::Node>& last, const engine::CallList& calls, engine::Node* other, bool isTrigger) {
        if (isTrigger && !isUseTrigger) return;
        last = other;
        calls.Run({.node = other});
    }
    engine::Ref<engine::Node> Enter_, Stay_, Exit_;
};

// On the plane of the interface, and in the world.
class CollisionCheck2D_ : public CollisionCheck {};
class CollisionCheck3D_ : public CollisionCheck {};

}  // namespace probe
