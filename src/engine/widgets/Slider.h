// A value from 0 to 1 that the player drags; scroll bars are sliders with a size below 1.
//
//     slider->change.Add([this] { SetVolume(slider->GetValue()); });
//
// The change list runs on every change of the value, by code too.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Widget.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class Slider : public Behaviour, public PointerHooks {
public:
    ENUM_IN_CLASS(Direction, right, left, up, down)

    bool isEnabled = true;
    Direction direction = Direction::right;
    std::int32_t steps = 0;     // 0: any value
    OptionalRef<Widget> background;     // the track; none: the widget of this node
    OptionalRef<Widget> foreground;     // filled up to the value, or the thumb of a scroll bar
    OptionalRef<Node> thumb;            // placed at the value
    CallList change;
    CallList released;          // the player has let go

    float GetValue() const { return value; }
    void SetValue(float);
    // Scroll bars: which share of the whole can be seen.
    float GetSize() const { return size; }
    void SetSize(float);
    float GetAlpha() const;
    void SetAlpha(float);  // of all its widgets

    void OnPress() override;
    void OnDrag(Vec2) override;
    void OnRelease() override;
    bool KeepsDrag() const override { return true; }
    void Wake() override;
    void Step() override;
    void Show();  // places thumb and foreground now
    FIELDS_AFTER(Behaviour, value, size, isEnabled, direction, steps, background, foreground, thumb, change, released);

private:
    void Follow();
    Widget* GetWay() const;
    bool IsAcross() const;
    Vec3 GetPlaceOn(const Widget& way, float share) const;
    void ShowForeground(const Widget& way);
    float GetPointerPlace() const;
    float value = 0, size = 1, held = 0;
};

}  // namespace engine
