// What a player was best at in a match: the player's face, the badge and its name.
#pragma once
#include "screens/hud/PlayerFace.h"

class Honour : public PlayerFace {
public:
    engine::Ref<engine::Image> badge;
    engine::Ref<engine::Label> title;

    FIELDS_AFTER(PlayerFace, badge, title);
};
