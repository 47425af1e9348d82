#include "engine/widgets/Slider.h"

#include "engine/input/Input.h"
#include "engine/widgets/Root.h"

namespace engine {

void Slider::Wake() {
    if (isEnabled && GetNode()->Get<Widget>()) GetNode()->GetOrAdd<Collider>();  // a bar that only shows takes no pointer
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

// Where the pointer stands along the way, from 0 to 1.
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

// A bar below 1 is dragged by its thumb, which covers `size` of the way.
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
    if (!way) return;
    const Rect r = way->GetRect();
    const bool isAcross = direction == Direction::right || direction == Direction::left, isBack = direction == Direction::left || direction == Direction::down;
    const float length = isAcross ? r.width : r.height;
    const float share = size < 1 ? size : value, start = size < 1 ? value * (1 - size) : 0;
    if (foreground && foreground.Get() != way) {
        // Never shorter than it is thick, so that round ends stay round.
        const float thick = isAcross ? float(foreground->GetHeight()) : float(foreground->GetWidth());
        const float inset = isAcross ? (r.height - thick) / 2 : (r.width - thick) / 2, room = length - 2 * inset;
        const float shown = share <= 0 ? 0 : std::max(room * share, thick), from = std::min(start * room, room - shown);
        const float middle = inset + (isBack ? room - from - shown / 2 : from + shown / 2);
        if (isAcross) foreground->SetSize(std::int32_t(shown), foreground->GetHeight());
        else foreground->SetSize(foreground->GetWidth(), std::int32_t(shown));
        const Vec2 pivot = Share(foreground->GetPivot()) - Vec2{0.5f, 0.5f};
        const Vec3 world = way->GetNode()->ToWorld(isAcross ? Vec3{r.x + middle + pivot.x * shown, r.y + r.height / 2 + pivot.y * thick, 0} : Vec3{r.x + r.width / 2 + pivot.x * thick, r.y + middle + pivot.y * shown, 0});
        foreground->GetNode()->SetPosition(world);
    }
    if (thumb) {
        const float place = isBack ? 1 - value : value;
        thumb->SetPosition(way->GetNode()->ToWorld(isAcross ? Vec3{r.x + r.width * place, r.y + r.height / 2, 0} : Vec3{r.x + r.width / 2, r.y + r.height * place, 0}));
    }
}

}  // namespace engine
