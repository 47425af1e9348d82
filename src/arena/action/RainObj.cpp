/*
 * Runs a rain effect from RainStart to RainStop. A routine plays the particles and repeats the
 * thunder, while Step moves a darkness level between 0 and 1 and writes a dimmed copy of the
 * scenery's light to the engine. The scenery's own values are only read, so Disabled can restore
 * the light from them.
 */
#include "arena/action/RainObj.h"

#include "arena/Arena.h"
#include "engine/Random.h"
#include "engine/Scene.h"
#include "engine/Time.h"
#include "foundation/sound/Sound.h"

void RainObj::RainStart() {
    ActionStart();
    isRaining = true;
    if (const engine::Node* root = Arena::Root()) scenery = root->GetBelow<engine::Scenery>();
    coroRainActive = Run(Thunder());
}

engine::Routine RainObj::Thunder() {
    co_await engine::FrameEnd();
    audio = Sound::CreatedAudio(RainClip, 0, true, GetNode());
    for (const auto& rain : rains) rain->Play();
    for (;;) {
        Flash();
        co_await engine::Seconds(thundertiming.size() == 2 ? engine::RandomReal(thundertiming[0], thundertiming[1]) : 6);
    }
}

void RainObj::Flash() {
    Sound::Play(thunderClip);
    if (!thunder) return;
    thunder->SetActive(false);
    thunder->SetActive(true);
}

void RainObj::Step() {
    constexpr float gathering = 1.2f;  // seconds
    // A game step of 0.12 seconds moves the level by 0.1, up while it rains and down afterwards.
    clouded = engine::Clamp01(clouded + engine::GameStep() / (isRaining ? gathering : -gathering));
    if (!scenery) return;
    engine::Surroundings light = scenery->surroundings;
    light.sunLight = light.sunLight * engine::Mix(1, 0.5f, clouded);
    for (engine::Vec3* each : {&light.haze, &light.seaNear, &light.seaFar}) *each = *each * engine::Mix(1, 0.75f, clouded);
    engine::GetSurroundings() = light;
}

void RainObj::Disabled() {
    if (scenery) engine::GetSurroundings() = scenery->surroundings;
}

void RainObj::RainStop() {
    isRaining = false;
    engine::Stop(coroRainActive);
    if (audio) engine::Destroy(audio.Get());  // it is a behaviour of this node
    for (const auto& rain : rains) rain->Stop();
    ActionEnd();
    // The 1.5 seconds leave Step the 1.2 it needs to bring the light back.
    engine::DestroyAfter(GetNode(), 1.5);
}
