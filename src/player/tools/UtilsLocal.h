// State of this run of the game, which is not saved. It stays while the same player's record is read anew.
#pragma once
#include "player/OwnerTools.h"
#include "player/tools/UtilsMatchMaking.h"

class UtilsLocal : public OwnerTools::ObjectUtility {
public:
    ObjectUtility* Initialize(User::UserData&) override;

    std::shared_ptr<UtilsMatchMaking> MatchMaking;

private:
    static inline std::shared_ptr<UtilsMatchMaking> ofOwner;
};
