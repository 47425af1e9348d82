/*
 * Holds what the kinds of action share: making one from a template, announcing its start and end,
 * leaving a muzzle, flying straight and cleaning up. Derived classes call ActionStart when they
 * begin and ActionEnd when they are done, and use the protected helpers in between.
 */
#include "arena/action/ActionObj.h"

#include "arena/Arena.h"
#include "arena/action/AirstrikeObj.h"
#include "arena/action/BoomerangObj.h"
#include "arena/action/BulletObj.h"
#include "arena/action/EffectObj.h"
#include "arena/figure/ParentBodyObj.h"
#include "engine/motion/Tweens.h"
#include "foundation/scene/GameObj.h"
#include "foundation/sound/Sound.h"

ActionObj* ActionObj::SpawnAction(const engine::Node* original, engine::Node* parent) {
    engine::Node* made = Service::GameObj::Created(original, parent);
    if (!made) return nullptr;
    // Replaces the earlier reference even when the new node carries no ActionObj; the result is
    // then null.
    lastSpawned = made->Get<ActionObj>();
    return lastSpawned.Get();
}

void ActionObj::ActionStart() {
    if (!isMute) Sound::Play(sfxStart, waitingSfxStart);
    OnStartFunctions.CallAll();
    OnStartDelegate.Run({.node = GetNode()});
}

// `isMute` silences the sound alone; the bound functions and delegates still run.
void ActionObj::ActionEnd() {
    if (!isMute) Sound::Play(sfxEnd);
    OnDesFunctions.CallAll();
    OnDesDelegate.Run({.node = GetNode()});
}

BulletObj* ActionObj::bulletObj() { return GetAs<BulletObj>(); }
EffectObj* ActionObj::effectObj() { return GetAs<EffectObj>(); }
AirstrikeObj* ActionObj::airstrikeObj() { return GetAs<AirstrikeObj>(); }
BoomerangObj* ActionObj::boomerangObj() { return GetAs<BoomerangObj>(); }
ParentBodyObj* ActionObj::parentBodyObj() { return GetAs<ParentBodyObj>(); }

float ActionObj::LeaveFrom(engine::Node* origin, engine::Node* parent) {
    engine::Node* node = GetNode();
    node->SetParent(origin);
    node->SetLocalPosition({});
    node->SetLocalRotation({});
    // The pitch is read while the node hangs below `parent`, since a local angle depends on the
    // parent. For example, 350 degrees comes back as -10.
    node->SetParent(parent);
    const float pitch = node->GetLocalEuler().x;
    node->SetParent(nullptr);
    node->SetLocalScale({1, 1, 1});
    return pitch > 180 ? pitch - 360 : pitch;  // a muzzle that points up a little must not turn the long way round
}

void ActionObj::FlyStraight(engine::TweenPosition* tween, const engine::Node* begin, const engine::Node* target, float deltaSpeed) {
    const engine::Node* space = tween->GetNode()->GetParent();
    // The tween works in its parent's space, so world positions are converted. The duration uses
    // the world distance: 20 units at a `deltaSpeed` of 1 take 2 seconds.
    const auto place = [&](const engine::Node* n) { return space ? space->ToLocal(n->GetPosition()) : n->GetPosition(); };
    tween->from = place(begin);
    tween->to = place(target);
    tween->duration = engine::Distance(begin->GetPosition(), target->GetPosition()) * 0.1f * deltaSpeed;
    tween->SetEnabled(true);
}

void ActionObj::LeaveBehind(engine::Node* tail, float seconds) {
    if (!tail) return engine::DestroyAfter(GetNode(), seconds);
    // The tail moves out first, because destroying the node would take its children along.
    tail->SetParent(Arena::Root());
    engine::DestroyAfter(tail, seconds);
    engine::Destroy(GetNode());
}
