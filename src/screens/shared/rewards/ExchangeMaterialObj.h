// One thing that an exchange asks for: its picture, how many he has and needs. Red when he lacks some.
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
    void Init(const Costume::CostumeData&);  // that he must own before

    // He has what it is for: only the amount counts.
    void UpdateObj(bool isOwned = false);
    FIELDS_AFTER(engine::Behaviour, icon, value, color);

private:
    std::optional<GameReward::RewardData> material;
};
