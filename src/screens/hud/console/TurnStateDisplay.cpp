/*
 * Paints each step of a turn as open, done or still to come, and dims them all when the turn is
 * over. OnChangeState repaints every step from the flags in PlayingState, while OnFinishState only
 * adds a done mark on top.
 */
#include "screens/hud/console/TurnStateDisplay.h"

#include "engine/motion/Moves.h"
#include "match/player/PlayingData.h"

namespace {

constexpr float open = 1.2f, resting = 0.5f;

bool IsDone(TurnState step) {
    const PlayingState* state = PlayingData::player ? PlayingData::player->stateData.get() : nullptr;
    if (!state) return false;
    switch (step) {
        case TurnState::DigGround: return state->isDigGround.Flag();
        case TurnState::TakeAction: return state->isTakeAction.Flag();
        case TurnState::Walk: return state->isWalk.Flag();
        // Steps without a flag of their own don't count as done.
        default: return false;
    }
}

}  // namespace

void TurnStateDisplay::OnChangeState(TurnState now) {
    widget_turnState->color.a = 1;
    for (const TurnStateObj& step : turnStateObjs) {
        // The open step isn't shown as done, even when its flag is already set.
        const bool isOpen = step.state == now, isDone = !isOpen && IsDone(step.state);
        step.bg->paint = engine::Load<engine::Paint>(isOpen ? "sun" : isDone ? "dim" : "white");
        step.done->SetActive(isDone);
        const float scale = isOpen ? open : 1;
        engine::ScaleTo(step.bg->GetNode(), {scale, scale, 1}, 0.2f, engine::Ease::backOut);
    }
}

void TurnStateDisplay::OnFinishState(TurnState finished) {
    for (const TurnStateObj& step : turnStateObjs)
        if (step.state == finished) step.done->SetActive(true);
}

void TurnStateDisplay::OnClose() {
    // The row fades but stays visible; OnChangeState brings back the full opacity.
    widget_turnState->color.a = resting;
    for (const TurnStateObj& step : turnStateObjs) {
        step.bg->paint = engine::Load<engine::Paint>("dim");
        step.done->SetActive(false);
        engine::ScaleTo(step.bg->GetNode(), {1, 1, 1}, 0.2f);
    }
}
