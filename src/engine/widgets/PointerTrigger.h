// Call lists for pointer events on this node, for templates and for behaviours that listen to another node's widget.
#pragma once
#include "engine/CallList.h"
#include "engine/widgets/Pointer.h"

namespace engine {

class PointerTrigger : public Behaviour, public PointerHooks {
public:
    CallList hoverOver, hoverOut, press, release, click, dragOver;

    void OnEnter() override { Tell(hoverOver); }
    void OnLeave() override { Tell(hoverOut); }
    void OnPress() override { Tell(press); }
    void OnRelease() override { Tell(release); }
    void OnClick() override { Tell(click); }
    void OnDragOver(Node*) override { Tell(dragOver); }

    FIELDS_AFTER(Behaviour, hoverOver, hoverOut, press, release, click, dragOver);

private:
    void Tell(const CallList& list) { list.Run({.node = GetNode()}); }
};

}  // namespace engine
