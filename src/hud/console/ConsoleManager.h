// What the player who sits here does his turns with: cards, abilities, idle items, the steps of the turn.
#pragma once
#include "match/turn/TurnState.h"
#include "ui/Screen.h"

struct ActionData;

class ConsoleManager : public Screen<ConsoleManager> {
public:
    static constexpr std::string_view source = "pages/ConsoleManager";

    engine::Ref<engine::Node> players;  // where the cards of all players stand

    void StartTurn() {}
    void EndTurn() {}
    void ActionBase(TurnState) {}
    void FinishState(TurnState, ActionData*) {}
    void OnUpdateStatus() {}
    void PlayerDie() {}
    void ClearOnGameOver() {}

    FIELDS_AFTER(Page, players);
};
