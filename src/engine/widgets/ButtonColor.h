// Tints a widget while the pointer hovers over this node or presses it. Every button is one; a node may have more of them.
#pragma once
#include "engine/widgets/Pointer.h"
#include "engine/widgets/Widget.h"

namespace engine {

class ButtonColor : public Behaviour, public PointerHooks {
public:
    ENUM_IN_CLASS(State, normal, hover, pressed, disabled)

    OptionalRef<Widget> colorTarget;  // none: the widget of this node
    Color normal, hover, pressed, disabled;
    float fadeTime = 0.1f;

    State GetState() const;
    Color GetColor(State) const;
    void ApplyNow();  // without fading
    Widget* GetColorTarget() const;

    void OnEnter() override { isOver = true; }
    void OnLeave() override { isOver = false; }
    void OnPress() override { isDown = true; }
    void OnRelease() override { isDown = false; }
    void Enabled() override;
    void Disabled() override;
    void Step() override;
    FIELDS_AFTER(Behaviour, colorTarget, normal, hover, pressed, disabled, fadeTime);

private:
    bool CanPress() const;
    bool isOver = false, isDown = false;
    float faded = 1;
    Color from, to;
    bool hasColor = false;
};

}  // namespace engine
