// A level of the pass: what it brings to everybody, and what to those who have paid.
#pragma once
#include "engine/widgets/Piece.h"
#include "gamedata/progress/BattlePassData.h"
#include "screens/shared/rewards/RewardObj.h"

class BattlePassCheckPointObj : public engine::Behaviour {
public:
    // One reward tile, used for both sides of a rung. It hides itself if the level is null or
    // brings nothing.
    struct BPRewardObj {
        engine::Ref<RewardObj> rewardObj;
        engine::Ref<engine::Piece> ground;
        engine::Ref<engine::Node> check, padlock, claim;

        void Init(const BattlePassSeasonInfo&, const BattlePassData*, std::function<void()> take) const;
        FIELDS(rewardObj, ground, check, padlock, claim);
    };

    engine::Ref<engine::Label> ui_textLv;
    engine::Ref<engine::Piece> progressCircle, way;
    // Its width is set to a share of way's width, so way must have its size before Init.
    engine::Ref<engine::Widget> wayDone;
    BPRewardObj Reward_Free, Reward_Premium;

    // premium is null where the paid side has no entry for this level.
    void Init(const BattlePassSeasonInfo&, const BattlePassData& free, const BattlePassData* premium);
    FIELDS_AFTER(engine::Behaviour, ui_textLv, progressCircle, way, wayDone, Reward_Free, Reward_Premium);
};
