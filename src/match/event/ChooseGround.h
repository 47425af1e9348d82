// Blocks that open: the board that breaks from its edge, and whatever actions, traps and storms dig away.
#pragma once
#include "match/board/BlockObj.h"

namespace EventRenderManager::ChooseGround {

// Sends the opening of these blocks. With isDamageOnBreak, players on them are hurt.
// `part`: the name of this part of the playing event.
void NpcOpenBlock(const Blocks&, PlayingData* sender, Service::Formula, bool isDamageOnBreak, const std::string& part = {});
void NpcReadyToBrakelock(const Blocks&);  // they will break soon
void Callback(PlayingData* sender, const Service::Formula&);
// Opens it on this client only.
void OpenBlock(BlockObj&, PlayingData* sender, const Service::Formula&, float delay, bool isWaitTake);

}  // namespace EventRenderManager::ChooseGround
