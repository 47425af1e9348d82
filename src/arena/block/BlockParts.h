// What the template of a block is made of.
#pragma once
#include "engine/draw/MeshRenderer.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Collider.h"

class BlockParts : public engine::Behaviour {
public:
    engine::Ref<engine::Node> trans;                  // the body: figures, tops, markers and effects hang here
    engine::Ref<engine::Node> locator;                // environments
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::MeshRenderer> render;
    engine::Ref<engine::MeshRenderer> rock;           // hangs below blocks with a free side
    engine::Ref<engine::Collider> sphereCollider;     // takes taps
    engine::Ref<engine::TweenPosition> tweenPosition;  // up into its place, and down when it breaks

    float hightUp = 1;                                // of one level

    FIELDS_AFTER(engine::Behaviour, trans, locator, anim, render, rock, sphereCollider, tweenPosition, hightUp);
};
