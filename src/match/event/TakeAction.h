// Using an action: calculated once, by the client that drives the player, and played by all.
#pragma once
#include "foundation/formula/Formula.h"

struct ActionData;
class BlockObj;
class PlayingData;

namespace EventRenderManager::TakeAction {

void Call(PlayingData&, ActionData&, BlockObj& target);
// What Call would send, for tools and tests.
Service::Formula Calculate(PlayingData&, ActionData&, BlockObj& target);
void Callback(PlayingData* sender, const Service::Formula&, std::int32_t number);

// Ends the playback that runs, at whatever point: its results are applied, once.
void Finish();
bool IsPlaying();
BlockObj* TargetBlockAction();  // of the action that plays
std::string PlayingID();        // of its event: every client derives the same keys from it

}  // namespace EventRenderManager::TakeAction
