/*
 * Hands itself to the layers below at Start, then eases the progress they read towards the wanted
 * value.
 */
#include "arena/follow/ParallaxRoot.h"

#include "arena/follow/ParallaxObj.h"
#include "engine/Time.h"
#include "engine/draw/Window.h"
#include "engine/input/Input.h"

void ParallaxRoot::Start() {
    for (engine::Node* node : GetNode()->GetDescendants())
        if (auto* layer = node->Get<ParallaxObj>()) layer->Init(this);
}

void ParallaxRoot::Step() {
    const float half = float(engine::GetScreenWidth() / 2);
    // On a screen 1920 wide, a pointer at 1440 gives 1440 / 960 - 1 = 0.5. The clamp covers
    // pointers outside the window.
    if (isParallax && half > 0) vprogress = std::clamp(engine::GetPointer().x / half - 1, -1.f, 1.f);
    // The clamp keeps long frames from overshooting the wanted value.
    m_progress = engine::Mix(m_progress, vprogress, engine::Clamp01(engine::GameStep() * progressforcetime));
    if (rotate) rotate->SetLocalEuler({0, m_progress * forceRotate, 0});
}
