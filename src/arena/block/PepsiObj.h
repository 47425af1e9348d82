// An object that heroes hide in: it swallows them, breathes while one is inside, and lets them out again.
#pragma once
#include "engine/motion/ClipPlayer.h"

class BlockObj;
class PlayingData;

class PepsiObj : public engine::Behaviour {
public:
    engine::Ref<engine::ClipPlayer> anim;
    std::string AnimIn, AnimOut, AnimStay;  // clips, by name
    bool isRotateLookatOnPlayer = false;    // it turns with the hero inside
    bool isAnimOnlyMe = false;              // only the local player's hero animates it

    void OnIn(const PlayingData&, const BlockObj&);
    void OnOut(const PlayingData&, const BlockObj&);

    void Step() override;

    FIELDS_AFTER(engine::Behaviour, anim, AnimIn, AnimOut, AnimStay, isRotateLookatOnPlayer, isAnimOnlyMe);

private:
    bool PlayAnim(const std::string& clip, const PlayingData&);

    engine::Ref<engine::Node> inside;  // the figure whose rotation it follows
};
