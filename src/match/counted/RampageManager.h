// Notable deeds of a match: hits, kills, combos, flags. Counted on every client for everybody; each client writes the points of
// its own player into the room.
//
//     RampageManager::SaveRampage(RampageType::Kill, killer, block, &victim);
#pragma once
#include "gamedata/match/RampageData.h"

class BlockObj;
class PlayingData;

namespace RampageManager {

struct UserRampageTypeData {
    std::int32_t Count = 0;         // in this match
    std::int32_t AmountOfTurn = 0;  // in the player's current turn
    std::int32_t Score = 0;
};

void Init();
void SaveRampage(RampageType, PlayingData&, BlockObj* at, PlayingData* victim, bool isDisplay = true);
void OnNewTurnRampagePoint(const PlayingData&);
void CalculateEndGame(PlayingData& me, bool isWin);

const UserRampageTypeData& GetUserRampageType(const PlayingData&, RampageType);
std::int32_t GetAllRampagePoint(const PlayingData&);

}  // namespace RampageManager
