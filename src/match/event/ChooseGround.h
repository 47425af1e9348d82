// Blocks that open: the board that breaks from its edge, and whatever actions, traps and storms dig away.
#pragma once
#include "match/board/BlockObj.h"

namespace EventRenderManager::ChooseGround {

// Sends the opening of these blocks. Who stands there is hurt when it damages.
// `part`: of the event that plays.
void NpcOpenBlock(const Blocks&, PlayingData* sender, Service::Formula, bool isDamageOnBreak, const std::string& part = {});
void NpcReadyToBrakelock(const Blocks&);  // they will break soon
void Callback(PlayingData* sender, const Service::Formula&);
// On this client alone.
void OpenBlock(BlockObj&, PlayingData* sender, const Service::Formula&, float delay, bool isWaitTake);

}  // namespace EventRenderManager::ChooseGround
