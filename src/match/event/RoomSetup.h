// The board stands on every client: the host says so, and the turns begin.
#pragma once

class PlayingData;

namespace EventRenderManager::RoomSetup {

void Call(const PlayingData& host);
void Callback();
void OnMissed();  // the match runs already

}  // namespace EventRenderManager::RoomSetup
