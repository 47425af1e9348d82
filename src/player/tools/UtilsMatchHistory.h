// The player's latest matches. Only twenty are saved.
#pragma once
#include "gamedata/reward/EndgameRewardData.h"
#include "player/OwnerTools.h"

class UtilsMatchHistory : public OwnerTools::ObjectUtility {
public:
    static constexpr std::size_t kept = 20;

    ObjectUtility* Initialize(User::UserData&) override;
    void AddNewMatchHistory(const GameReward::Endgame::EndgameRewardData&);

private:
    void Trim();
};
