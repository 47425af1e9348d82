// Which node is pressed, dragged or hovered. A behaviour that also derives from PointerHooks is notified of events on the
// collider of its node:
//
//     class Block : public engine::Behaviour, public engine::PointerHooks { void OnClick() override; ... };
//
// The node that was pressed keeps the pointer until it is released. A release on the same node is a click, unless a scroll
// view has taken the drag in between.
#pragma once
#include "engine/widgets/Collider.h"

namespace engine {

class PointerHooks {
public:
    virtual ~PointerHooks() = default;
    virtual void OnPress() {}
    virtual void OnRelease() {}
    virtual void OnClick() {}
    virtual void OnButton() {}            // the button of this node was clicked, by pointer, key or code; its click list follows
    virtual void OnEnter() {}             // also when a finger comes down on it
    virtual void OnLeave() {}
    virtual void OnOver() {}              // every frame
    virtual void OnDrag(Vec2 /*units*/) {}  // pressed on it and moved, wherever the pointer is by now; pixels in the world
    virtual void OnDragOver(Node*) {}     // another node is dragged over it
    virtual void OnDrop(Node*) {}         // ... and released here
    virtual void OnScroll(float /*notches*/) {}
    virtual bool KeepsDrag() const { return false; }  // true: a scroll view around it doesn't take the drag
};

// Now, or during the hook that reports it.
Node* GetHoveredNode();
Node* GetPressedNode();     // still in the frame of its release
bool IsDragged();           // the pressed one has moved further than during a shaky click
bool IsPointerOnInterface();  // a collider of the interface lies under it

// One frame of it; the engine calls this in the pointer phase.
void RunPointer();
void ResetPointer();

}  // namespace engine
