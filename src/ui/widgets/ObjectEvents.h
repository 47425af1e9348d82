// Events of a node, as call lists that templates fill.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Pointer.h"

class ObjectEvents : public engine::Behaviour, public engine::PointerHooks {
public:
    engine::CallList onStart, onUpdate, onEnable, onDisable, onMouseDown, onMouseUp, onMouseEnter, onMouseDrag, onMouseOver, onMouseExit;

    void Start() override { Tell(onStart); }
    void Step() override { Tell(onUpdate); }
    void Enabled() override { Tell(onEnable); }
    void Disabled() override { Tell(onDisable); }
    void OnPress() override { Tell(onMouseDown); }
    void OnRelease() override { Tell(onMouseUp); }
    void OnEnter() override { Tell(onMouseEnter); }
    void OnDrag(engine::Vec2) override { Tell(onMouseDrag); }
    void OnOver() override { Tell(onMouseOver); }
    void OnLeave() override { Tell(onMouseExit); }

    FIELDS_AFTER(engine::Behaviour, onStart, onUpdate, onEnable, onDisable, onMouseDown, onMouseUp, onMouseEnter, onMouseDrag, onMouseOver,
                 onMouseExit);

private:
    void Tell(const engine::CallList& list) { list.Run({.node = GetNode()}); }
};
