// Deaths are shown after the event that caused them: one scene for each, and then it is decided whether the match is over.
#pragma once
#include <functional>

class PlayingData;

namespace FinishHimSystem {

void AddDeadShotQueue(PlayingData& dead, PlayingData* killer);
void OnRuning(std::function<void()> goOn);  // shows what waits, then goes on; at once when nothing does
bool ForceDeadShotQueue();                  // the match ends: declares all waiting deaths now. True if there were any

}  // namespace FinishHimSystem
