// Keeps the one flag of a match: where it stands, and where it comes back after somebody took it or its block broke.
//
//     if (WinnerObj::IsReborn()) ... WinnerObj::BlockFlag()          // this match has a flag; its block
//     WinnerObj::ChangeFlag();                                       // it moves, now
//
// The host chooses the place between turns; every client puts the flag there. What taking it does is in
// match/buffs/environments/FlagWinner.cpp.
#pragma once
#include "gamedata/match/Core.h"
#include "gamedata/match/PlayModeData.h"
#include "match/board/BlockObj.h"

namespace WinnerObj {

void InitEvent();            // a match begins: from now on the flag follows its turns
void Init(EnvironmentObj&);  // a flag came onto the board

bool IsReborn();  // false: this match has none, or lost it for good
BlockObj* BlockFlag();
EnvironmentObj* FlagObj();  // null until it comes back

void ChangeFlag(std::int32_t blockID = -1);  // -1: anywhere

// Where it may come back. `bans` are about to break.
PlayModeData::WinnerPointStyleType Style();
Blocks FindPositionFloor(const Blocks& bans, PlayModeData::WinnerPointStyleType);
BlockObj* FindPosition(const Blocks& bans);

void OnCalculateReSpwanFlag(Core::Call, Service::Formula event, bool IsForceChange);

}  // namespace WinnerObj
