// Moves the content of the clipping panel on its node with the finger, the wheel, scroll bars and the keyboard.
//
//     view->ScrollToStart();
//     view->SetBarValue(0, 1);           // 0 is the start
//     view->SpringTo({0, 120}, 8);
//
// The node moves and the panel's clip offset moves the other way; both may be written directly. Every collider below the
// node drags it.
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
    Side contentPivot = Side::TopLeft;  // where the content starts
    bool staysWhenFitting = true;       // content that fits can't be dragged
    float friction = 3.5f;              // of the momentum
    float wheelFactor = 0.3f;           // of the view for each notch
    OptionalRef<Slider> horizontalBar, verticalBar;
    ShowCondition showBars = ShowCondition::onlyIfNeeded;

    std::function<void()> dragStarted, momentumMoved, stoppedMoving;  // one slot each

    void ScrollToStart();
    // 0 is the start, 1 the end, along each axis.
    Vec2 GetBarValue() const;
    void SetBarValue(float x, float y);
    void UpdateBars();
    void ContentChanged() { hasNewContent = true; }  // called by grids and tables in it; the bars follow in the next frame

    void Move(Vec2 units);       // at once, with the clip offset
    void MoveTo(Vec2 position);  // of the node
    bool PullInside(bool atOnce);  // when the content has left its bounds
    void SpringTo(Vec2 position, float strength = 8, std::function<void()> arrived = {});
    void StopSpring() { isSpringing = false; }
    void StopMomentum() { momentum = {}; }
    bool IsDragging() const { return isDragging; }
    void BringIntoView(const Widget&);

    Rect GetContentBounds() const;  // in the units of the node
    Rect GetView() const;           // what can be seen, in the same
    Panel* GetPanel() const { return GetNode()->Get<Panel>(); }
    Vec2 GetPosition() const { return {GetNode()->GetLocalPosition().x, GetNode()->GetLocalPosition().y}; }
    bool CanMoveHorizontally() const;
    bool CanMoveVertically() const;

    // Called by the pointer.
    void Press();
    bool Drag(Vec2 units);  // false when it can't move that way
    void Release();
    void Wheel(float notches);

    void Wake() override;
    void Enabled() override;
    void Disabled() override;
    void Start() override;
    FIELDS_AFTER(Behaviour, movement, customMovement, dragEffect, contentPivot, staysWhenFitting, friction, wheelFactor, horizontalBar,
                 verticalBar, showBars);
    CALLS(ScrollToStart);

private:
    friend void RunScrollViews();
    void StepMotion(float seconds);
    Vec2 Allow(Vec2) const;
    Vec2 GetWayInside(Vec2 moved = {}) const;
    void Stop();

    Vec2 momentum, springTarget, dragged;  // dragged: in this frame
    float springStrength = 8;
    std::function<void()> springArrived;
    bool isDragging = false, isPressed = false, isSpringing = false, isMoving = false, isFollowedByBars = false, hasNewContent = false;
};

// Momentum and springs of all scroll views; the engine calls it in the motion phase.
void RunScrollViews();

}  // namespace engine
