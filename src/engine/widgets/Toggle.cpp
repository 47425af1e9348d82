/*
 * Keeps an on/off state with the nodes that show it, slides the knob in Step, and lists the
 * enabled toggles so that Set can find their group.
 */
#include "engine/widgets/Toggle.h"

#include "engine/Time.h"
#include "engine/draw/RunningList.h"
#include "engine/widgets/Widget.h"

namespace engine {

void Toggle::Wake() {
    if (GetNode()->Get<Widget>()) GetNode()->GetOrAdd<Collider>();
    Show();
    if (knob) knob->SetLocalPosition({isOn ? knobOn : knobOff, knob->GetLocalPosition().y, 0});
}
void Toggle::Enabled() { RunningList<Toggle>::Add(this); }
void Toggle::Disabled() { RunningList<Toggle>::Remove(this); }

void Toggle::Show() {
    if (shownOn) shownOn->SetActive(isOn);
    if (shownOff) shownOff->SetActive(!isOn);
}

void Toggle::Set(bool on) {
    if (isOn == on) return;
    isOn = on;
    Show();
    const auto others = RunningList<Toggle>::Get();
    // The others get Set(false), which switches nothing further, so the calls end there; their
    // change lists run before this toggle's.
    for (Toggle* t : others)
        if (on && group && t != this && t->group == group) t->Set(false);
    change.Run({.node = GetNode(), .flag = on});
}

void Toggle::OnClick() {
    // In a group, tapping the one that is on does nothing.
    if (isEnabled && !(group && isOn)) Set(!isOn);
}

void Toggle::Step() {
    if (!knob) return;
    const Vec3 at = knob->GetLocalPosition();
    const float to = isOn ? knobOn : knobOff;
    // Covers a share of the remaining way, capped at 1 so that a long frame doesn't overshoot.
    if (at.x != to) knob->SetLocalPosition({std::abs(at.x - to) < 0.5f ? to : Mix(at.x, to, std::min(RealStep() * 20, 1.f)), at.y, at.z});
}

}  // namespace engine
