// How a player came out of a match: his place and his points.
#pragma once
#include "screens/hud/PlayerFace.h"

class PlaceRow : public PlayerFace {
public:
    engine::Ref<engine::Node> place, you;  // you: only on the own one
    engine::Ref<engine::Label> number, points;

    FIELDS_AFTER(PlayerFace, place, you, number, points);
};
