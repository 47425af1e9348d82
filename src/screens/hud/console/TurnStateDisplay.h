// The steps of the player's own turn: which one is open, and which are done.
#pragma once
#include "engine/widgets/Piece.h"
#include "match/turn/TurnState.h"

class TurnStateDisplay : public engine::Behaviour {
public:
    struct TurnStateObj {
        TurnState state{};
        engine::Ref<engine::Piece> bg;
        engine::Ref<engine::Node> done;
        FIELDS(state, bg, done);
    };
    engine::Ref<engine::Widget> widget_turnState;
    std::vector<TurnStateObj> turnStateObjs;

    void OnChangeState(TurnState);  // this step is open now
    void OnFinishState(TurnState);
    void OnClose();                 // not the player's turn

    FIELDS_AFTER(engine::Behaviour, widget_turnState, turnStateObjs);
};
