// Moves the content of the clipping panel on its node with the finger, the wheel, scroll bars and the keyboard.
//
//     view->ScrollToStart();
//     view->SetBarValue(0, 1);           // 0 is the start
//     view->SpringTo({0, 120}, 8);
//
// The node moves and the panel's clip offset is always minus that shift; both may be written directly. Place DragScroll
// or a button inside: every collider below it drags the view.
#pragma once
#include <functional>

#include "engine/widgets/Panel.h"
#include "engine/widgets/Slider.h"

namespace engine {

class ScrollView : public Behaviour {
public:
    ENUM_IN_CLASS(Movement, horizontal, vertical, both, custom)
    ENUM_IN_CLASS(DragEffect, none, momentum, momentumAndSpring)
    ENUM_IN_CLASS(ShowCondition, always, onlyIfNeeded, whenDragging)

    Movement movement = Movement::vertical;
    Vec2 customMovement{1, 0};  // how much of a drag counts along x and y
    DragEffect dragEffect = DragEffect::momentumAndSpring;
    Side contentPivot = Side::TopLeft;  // where the content rests
    bool staysWhenFitting = true;       // content that fits can't be dragged
    float momentumAmount = 35;
    float wheelFactor = 0.25f;
    Ref<Slider> horizontalBar, verticalBar;
    ShowCondition showBars = ShowCondition::onlyIfNeeded;

    std::function<void()> dragStarted, momentumMoved, stoppedMoving;  // one slot each

    void ScrollToStart();
    // 0 is the start, 1 the end, along each axis that moves.
    Vec2 GetBarValue() const;
    void SetBarValue(float x, float y);
    void UpdateBars();

    void Move(Vec2 units);       // at once, with the clip offset
    void MoveTo(Vec2 position);  // of the node
    bool PullInside(bool atOnce);  // when the content has left its bounds
    void SpringTo(Vec2 position, float strength = 8, std::function<void()> arrived = {});
    void StopSpring();
    bool IsSpringing() const { return isSpringing; }
    void StopMomentum() { momentum = {}; }
    bool IsDragging() const { return isDragging; }

    Rect GetContentBounds() const;  // in the units of the node
    Panel* GetPanel() const;
    bool CanMoveHorizontally() const;
    bool CanMoveVertically() const;

    // Told by the pointer.
    void Press();
    void Drag(Vec2 units);
    void Release();
    void Wheel(float notches);

    void Wake() override;
    void Enabled() override;
    void Disabled() override;
    void Start() override;
    FIELDS_AFTER(Behaviour, movement, customMovement, dragEffect, contentPivot, staysWhenFitting, momentumAmount, wheelFactor, horizontalBar, verticalBar, showBars);
    CALLS(ScrollToStart);

private:
    friend class ScrollMotion;
    void StepMotion(float seconds);  // in the motion phase
    Vec2 Allowed(Vec2) const;
    Vec2 GetOvershoot() const;

    Vec2 momentum, springTarget, lastDrag;
    float springStrength = 8;
    std::function<void()> springArrived;
    bool isDragging = false, isPressed = false, isSpringing = false, isMoving = false, isFollowingBar = false;
};

// Momentum and springs of all scroll views; the engine calls it in the motion phase.
void RunScrollViews();

}  // namespace engine
