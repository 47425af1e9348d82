// The current state of the game: whether the player is in the menu or in a match.
#pragma once
#include "core/Fields.h"
#include "engine/Node.h"

class Manager : public engine::Behaviour {
public:
    ENUM_IN_CLASS(GameState, initialize, wellcome, mainmenu, waitingroom, arenaloading, playing, gameover)

    static inline GameState gameState{};
    static inline engine::Ref<Manager> mg;  // the loaded scene's; matches are created below its node

    engine::OptionalRef<engine::Behaviour> turnbase;  // the turn machine

    static void Init(Manager* manager) {
        mg = manager;
        gameState = GameState::initialize;
    }
    FIELDS_AFTER(engine::Behaviour, turnbase);
};
