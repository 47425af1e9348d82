#include "arena/action/RainObj.h"

#include "engine/Random.h"
#include "engine/Scene.h"
#include "foundation/sound/Sound.h"

void RainObj::RainStart() {
    ActionStart();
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

void RainObj::RainStop() {
    engine::Stop(coroRainActive);
    if (audio) engine::Destroy(audio.Get());  // it sits on this very node
    for (const auto& rain : rains) rain->Stop();
    ActionEnd();
    engine::DestroyAfter(GetNode(), 1.5);
}
