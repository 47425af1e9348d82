// One thing that an exchange costs: its picture, how many the player has and needs. Red when some are missing.
//
//     FillList(*materials, material, offer.Materials(), [&](ExchangeMaterialObj& each, const auto& one) { each.Init(one, isHave); });
#pragma once
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "gamedata/reward/GameReward.h"

class ExchangeMaterialObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> icon;
    engine::Ref<engine::Label> value;
    std::vector<engine::Color> color;  // enough, missing

    void Init(const GameReward::RewardData& material, bool isOwned = false);
    void Init(const engine::Asset<engine::Texture>&, const std::string& message = {});
    void Init(const Costume::CostumeData&);  // one that the player must own first

    // isOwned: the player already has the result, so only the amount is shown.
    void UpdateObj(bool isOwned = false);
    FIELDS_AFTER(engine::Behaviour, icon, value, color);

private:
    std::optional<GameReward::RewardData> material;
};
