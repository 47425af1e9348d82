/*
 * Plays the burst at the shield's place and tints its particles.
 */
#include "arena/figure/ShieldObj.h"

#include "arena/figure/CharacterFigure.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/draw/Particles.h"

void ShieldObj::OnBreak() {
    const auto* prop = GetNode()->Get<ParentBodyObj>();
    // A burst would show where a hero with an invisible body stands. A shield without a prop or
    // wearer bursts anyway.
    if (prop && prop->character() && !prop->character()->isVisiblePhysicalBody()) return;
    engine::LogInfo("OnBreak");
    engine::Node* burst = BreakShield.PoolEffectAt(GetNode(), 3);
    if (!burst || (colorA.a == 0 && colorB.a == 0)) return;
    // The mix is drawn anew for each particle system, so one burst can show several shades.
    for (auto* particles : burst->GetAllBelow<engine::Particles>()) particles->startColor = Mix(colorA, colorB, engine::RandomReal(0, 1));
}
