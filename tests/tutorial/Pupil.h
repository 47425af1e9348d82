// A player who taps only what shines: the thing itself, or the button of its bubble.
#pragma once
#include "engine/Bench.h"
#include "engine/widgets/Root.h"
#include "tutorial/TutorialManager.h"

struct Pupil {
    engine::Bench& bench;

    static engine::Node* Shining() { return TutorialManager::Instant ? TutorialManager::Instant->WhatShines() : nullptr; }
    void Tap(int times) {
        for (const engine::Ref<engine::Node> what = Shining(); times > 0 && what && Shining() == what.Get(); --times) {
            const engine::Vec3 pixel = engine::Root::Get()->camera->ToScreen(what->GetPosition());
            bench.Tap(engine::Vec2{pixel.x, pixel.y});
        }
    }
};
