// The board is built on every client: the host announces it, and the turns begin.
#pragma once

class PlayingData;

namespace EventRenderManager::RoomSetup {

void Call(const PlayingData& host);
void Callback();
void OnMissed();  // the match runs already

}  // namespace EventRenderManager::RoomSetup
