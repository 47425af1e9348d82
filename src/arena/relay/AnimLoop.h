// Repeats the part of a clip between its events Begin and End until IsUnloop is set.
#pragma once
#include "engine/motion/ClipPlayer.h"

class AnimLoop : public engine::Behaviour {
public:
    engine::Ref<engine::ClipPlayer> anim;
    std::string loopclip;  // none: the player's default clip
    bool IsUnloop = false;

    void Begin() {
        if (anim) savepoint = anim->GetTime(loopclip);
    }
    void End() {
        if (anim && !IsUnloop) anim->SetTime(loopclip, savepoint);
    }

    FIELDS_AFTER(engine::Behaviour, anim, loopclip, IsUnloop);
    CALLS(Begin, End);

private:
    float savepoint = 0;
};
