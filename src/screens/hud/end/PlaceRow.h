// A player's result in a match: place and points.
#pragma once
#include "screens/hud/PlayerFace.h"

class PlaceRow : public PlayerFace {
public:
    engine::Ref<engine::Node> place, you;  // you: only in the player's own row
    engine::Ref<engine::Label> number, points;

    FIELDS_AFTER(PlayerFace, place, you, number, points);
};
