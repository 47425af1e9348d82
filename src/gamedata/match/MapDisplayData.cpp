#include "gamedata/match/MapDisplayData.h"

#include "gamedata/SignedInPlayer.h"

bool MapDisplayData::PushData(const GameData& row) {
    initData(row, "MapID");
    if (isEnable) {
        row.GetValue("LevelUnlock", LevelUnlock);
        row.GetValue("MapTerrain", MapTerrain);
    }
    return isEnable;
}

bool MapDisplayData::isLocked() const { return SignedInPlayer::Get().Level() < LevelUnlock; }
