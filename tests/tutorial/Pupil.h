// Somebody who taps only what shines: the thing itself, or the button of its bubble.
#pragma once
#include "engine/Bench.h"
#include "engine/Scene.h"
#include "tutorial/TutorialManager.h"

struct Pupil {
    engine::Bench& bench;

    static std::string Shining() {
        engine::Node* page = TutorialManager::Instant ? TutorialManager::Instant->GetNode() : nullptr;
        for (const char* part : {"button", "next", "go"})
            if (const engine::Node* node = page ? page->FindBelow(part) : nullptr; node && node->IsActive())
                return std::string("TutorialManager/") + part;
        return {};
    }
    void Tap(int times) {
        for (const std::string what = Shining(); times > 0 && !what.empty() && Shining() == what; --times)
            bench.Tap(std::string_view(what));
    }
};
