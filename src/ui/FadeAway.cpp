/*
 * Moves the children of a closing page to a temporary node and fades that out, so the page itself
 * can be destroyed at once.
 */
#include "ui/FadeAway.h"

#include "engine/Scene.h"
#include "engine/draw/Particles.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Backdrop.h"
#include "engine/widgets/Panel.h"

using namespace engine;

namespace {

bool IsPicture(Behaviour* b) { return As<Widget>(b) || As<Panel>(b) || As<Particles>(b) || As<Backdrop>(b); }

}  // namespace

void FadeAway(Node& page, float seconds) {
    const Panel* panel = page.Get<Panel>();
    // The fade starts from the panel's alpha, and a hidden page has nothing to show.
    if (!panel || !page.IsActive()) return;
    Node* rest = CreateNode("closing", page.GetParent());
    rest->layer = page.layer;
    rest->SetLocalPosition(page.GetLocalPosition());
    rest->SetLocalScale(page.GetLocalScale());
    rest->Add<Panel>()->depth = panel->depth;
    for (Node* part : page.GetChildren()) part->SetParent(rest);
    for (Node* n : rest->GetDescendants()) {
        n->name += " (closing)";  // so that lookups by name don't find it
        // Loops over a copy, since behaviours are destroyed on the way.
        for (const auto all = n->GetBehaviours(); Behaviour * b : all)
            if (!IsPicture(b)) Destroy(b);
    }
    for (Backdrop* b : rest->GetAllBelow<Backdrop>()) b->HandOn(seconds);
    auto* fade = rest->Add<TweenAlpha>();
    fade->from = panel->alpha;
    fade->to = 0;
    fade->duration = seconds;
    // Real time, so the fade also ends while the game's speed is 0.
    fade->clock = MotionClock::real;
    fade->onFinished.Add([rest = Ref<Node>(rest)] { Destroy(rest); });
}
