/*
 * Passes the player's current points to the label, which keeps its number while there is no state.
 */
#include "screens/hud/points/RampageCounter.h"

#include "match/player/PlayingData.h"

void RampageCounter::Refresh() {
    if (PlayingData::player && PlayingData::player->stateData)
        textRampagePoint->RunStartByCurrentValue(PlayingData::player->stateData->RampagePoint.Int());
}
