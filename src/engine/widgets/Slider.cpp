#include "engine/widgets/Slider.h"

#include "engine/input/Input.h"
#include "engine/widgets/Root.h"

namespace engine {

void Slider::Wake() {
    if (isEnabled && GetNode()->Get<Widget>()) GetNode()->GetOrAdd<Collider>();  // a bar that only displays a value ignores the pointer
    value = Clamp01(value);
    Show();
}

void Slider::SetValue(float v) {
    v = Clamp01(v);
    if (steps > 1) v = std::round(v * float(steps - 1)) / float(steps - 1);
    if (v == value) return;
    value = v;
    Show();
    change.Run({.node = GetNode(), .number = double(value)});
}

void Slider::SetSize(float s) {
    size = Clamp01(s);
    Show();
}

float Slider::GetAlpha() const {
    const Widget* w = GetWay();
    return w ? w->color.a : 1;
}
void Slider::SetAlpha(float alpha) {
    for (Widget* w : {GetNode() ? GetNode()->Get<Widget>() : nullptr, background.Get(), foreground.Get()})
        if (w) w->color.a = alpha;
}

Widget* Slider::GetWay() const { return background || !GetNode() ? background.Get() : GetNode()->Get<Widget>(); }

// The position of the pointer along the track, from 0 to 1.
float Slider::GetPointerPlace() const {
    const Widget* way = GetWay();
    const Root* root = Root::Get();
    if (!way || !root) return value;
    const Vec3 at = way->GetNode()->ToLocal(root->FromScreen(GetPointer()));
    const Rect r = way->GetRect();
    const float x = (at.x - r.x) / std::max(r.width, 1.f), y = (at.y - r.y) / std::max(r.height, 1.f);
    const float along[] = {x, 1 - x, y, 1 - y};
    return along[std::size_t(direction)];
}

// With a size below 1, the slider is dragged by its thumb, which covers that share of the track.
void Slider::Follow() {
    const float place = GetPointerPlace();
    SetValue(size < 1 ? (place - held) / (1 - size) : place);
}

void Slider::OnPress() {
    if (!isEnabled) return;
    const float place = GetPointerPlace(), from = value * (1 - size);
    held = size < 1 && place >= from && place <= from + size ? place - from : size < 1 ? size / 2 : 0;
    Follow();
}
void Slider::OnDrag(Vec2) {
    if (isEnabled) Follow();
}
void Slider::OnRelease() {
    if (isEnabled) released.Run({.node = GetNode(), .number = double(value)});
}

void Slider::Step() { Show(); }

void Slider::Show() {
    const Widget* way = GetWay();
    if (!way || !way->GetNode()) return;
    if (foreground && foreground.Get() != way) ShowForeground(*way);
    if (thumb) thumb->SetPosition(GetPlaceOn(*way, value));
}

bool Slider::IsAcross() const { return direction == Direction::right || direction == Direction::left; }

// A place on the centre line of the track, in the world.
Vec3 Slider::GetPlaceOn(const Widget& way, float share) const {
    const Rect r = way.GetRect();
    if (direction == Direction::left || direction == Direction::down) share = 1 - share;
    return way.GetNode()->ToWorld(IsAcross() ? Vec3{r.x + r.width * share, r.y + r.height / 2, 0}
                                             : Vec3{r.x + r.width / 2, r.y + r.height * share, 0});
}

// Fills the track up to the value, or covers the visible part of a scroll bar; never shorter than it is thick, so that round
// ends stay round, and as far from the ends of the track as from its sides.
void Slider::ShowForeground(const Widget& way) {
    const float length = float(IsAcross() ? way.GetWidth() : way.GetHeight()), width = float(IsAcross() ? way.GetHeight() : way.GetWidth());
    const float thick = float(IsAcross() ? foreground->GetHeight() : foreground->GetWidth()), inset = (width - thick) / 2,
                room = length - 2 * inset;
    const float share = size < 1 ? size : value, start = size < 1 ? value * (1 - size) : 0;
    const float shown = share <= 0 ? 0 : std::max(room * share, thick), from = std::min(start * room, room - shown);
    if (IsAcross()) foreground->SetSize(std::int32_t(shown), foreground->GetHeight());
    else foreground->SetSize(foreground->GetWidth(), std::int32_t(shown));
    const Vec3 middle = foreground->GetNode()->GetMatrix().Direction(
        {foreground->GetRect().x + float(foreground->GetWidth()) / 2, foreground->GetRect().y + float(foreground->GetHeight()) / 2, 0});
    foreground->GetNode()->SetPosition(GetPlaceOn(way, (inset + from + shown / 2) / std::max(length, 1.f)) - middle);
}

}  // namespace engine
