/*
 * Derives a state from the pointer flags and the button on the node, and fades the target widget
 * to that state's colour. Step does the fading; ApplyNow jumps to the end of it.
 */
#include "engine/widgets/ButtonColor.h"

#include "engine/Time.h"
#include "engine/widgets/Button.h"

namespace engine {

bool ButtonColor::CanPress() const {
    const auto* button = GetNode() ? GetNode()->Get<Button>() : nullptr;
    return IsRunning() && (!button || button->isEnabled);
}

ButtonColor::State ButtonColor::GetState() const {
    return !CanPress() ? State::disabled : isDown ? State::pressed : isOver ? State::hover : State::normal;
}

Color ButtonColor::GetColor(State s) const {
    // In the order of State, whose value is the index.
    const Color colors[] = {normal, hover, pressed, disabled};
    return colors[std::size_t(s)];
}

Widget* ButtonColor::GetColorTarget() const { return colorTarget || !GetNode() ? colorTarget.Get() : GetNode()->Get<Widget>(); }

void ButtonColor::ApplyNow() {
    to = GetColor(GetState());
    faded = 1;
    hasColor = true;
    if (Widget* w = GetColorTarget()) w->color = to;
}

// Without hasColor the next Step sets the colour at once instead of fading to it.
void ButtonColor::Enabled() { isOver = isDown = hasColor = false; }
void ButtonColor::Disabled() { isOver = isDown = false; }

// Fades only when the state has changed, so that other code may colour the widget in between.
void ButtonColor::Step() {
    Widget* w = GetColorTarget();
    const Color wanted = GetColor(GetState());
    if (!w || (hasColor && wanted == to && faded >= 1)) return;
    if (!hasColor) return ApplyNow();
    if (wanted != to) {
        // Starts from the colour shown now, so a change in the middle of a fade doesn't jump.
        from = w->color;
        to = wanted;
        faded = 0;
    }
    // With a fadeTime of 0.1, a step of 0.025 seconds adds a quarter.
    faded = fadeTime > 0 ? std::min(faded + RealStep() / fadeTime, 1.f) : 1;
    w->color = Mix(from, to, faded);
}

}  // namespace engine
