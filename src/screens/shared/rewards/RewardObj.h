// The cell of one reward: its picture, how much of it, its name, a ground in the colour of its rarity or a light in that of the
// picture. Holding it explains the reward.
//
//     cell->InitReward(mail.reward, [this] { Take(); });
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Piece.h"
#include "screens/shared/rewards/InfoRewardContent.h"

class RewardObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> ui_imgIcon;
    engine::OptionalRef<engine::Label> ui_textCount, ui_textName;
    engine::OptionalRef<engine::Widget> ui_imgLight;
    engine::OptionalRef<engine::Piece> ground;
    engine::OptionalRef<engine::Button> btn;  // there only while a click does something

    using Action = std::function<void()>;
    void InitReward(const GameReward::RewardData&, Action onClick = {});
    void InitRewardCostume(const Costume::CostumeData& costume, Action click = {}) {
        InitReward(GameReward::RewardData(costume), std::move(click));
    }
    void OnClick() {
        if (const Action run = onClick) run();
    }
    FIELDS_AFTER(engine::Behaviour, ui_imgIcon, ui_textCount, ui_textName, ui_imgLight, ground, btn);
    CALLS(OnClick);

private:
    Action onClick;
};
