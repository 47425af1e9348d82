#include "gamedata/SignedInPlayer.h"

#include "gamedata/progress/ProgressSystem.h"

SignedInPlayer SignedInPlayer::nobody;
SignedInPlayer* SignedInPlayer::place = &SignedInPlayer::nobody;

std::int32_t SignedInPlayer::Level() const { return ProgressSystem::LevelData::GetLvData(Exp(), ProgressSystem::ProgressType::player).Level; }
