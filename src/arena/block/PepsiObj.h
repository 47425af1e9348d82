// A thing that heroes hide in: it swallows them, breathes while somebody is inside, and lets them out again.
#pragma once
#include "engine/motion/ClipPlayer.h"

class BlockObj;
class PlayingData;

class PepsiObj : public engine::Behaviour {
public:
    engine::Ref<engine::ClipPlayer> anim;
    std::string AnimIn, AnimOut, AnimStay;  // clips, by name
    bool isRotateLookatOnPlayer = false;    // it turns with whoever is inside
    bool isAnimOnlyMe = false;              // it moves only for the player who sits here

    void OnIn(const PlayingData&, const BlockObj&);
    void OnOut(const PlayingData&, const BlockObj&);

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, anim, AnimIn, AnimOut, AnimStay, isRotateLookatOnPlayer, isAnimOnlyMe);

private:
    bool PlayAnim(const std::string& clip, const PlayingData&);

    engine::Ref<engine::Node> inside;  // whose turns it follows
};
