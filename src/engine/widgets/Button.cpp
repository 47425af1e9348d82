/*
 * Runs a button's click sound, the hooks on its node and then its click list, unless it is
 * disabled or busy.
 */
#include "engine/widgets/Button.h"

#include "engine/widgets/Collider.h"

namespace engine {
namespace {

Ref<Button>& Clicked() {
    static Ref<Button> button;
    return button;
}

}  // namespace

Button* Button::Current() { return Clicked().Get(); }

void Button::Wake() {
    if (GetNode()->Get<Widget>()) GetNode()->GetOrAdd<Collider>();
}

void Button::Click() {
    if (!isEnabled || isBusy || !IsRunning()) return;
    if (!click.IsEmpty()) playSound(sound);
    // Put back at the end, so that a click inside another click leaves Current right for the outer
    // one.
    const Ref<Button> before = std::exchange(Clicked(), this);
    for (Behaviour* each : GetNode()->GetBehaviours())
        if (auto* hooks = dynamic_cast<PointerHooks*>(each)) hooks->OnButton();
    click.Run({.node = GetNode()});
    Clicked() = before;
}

}  // namespace engine
