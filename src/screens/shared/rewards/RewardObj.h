// The cell of one reward: its picture, how much of it, its name, and a light of its colour. Held, it explains itself.
//
//     cell->InitReward(mail.reward, [this] { Take(); });
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "screens/shared/rewards/InfoRewardContent.h"

class RewardObj : public engine::Behaviour {
public:
    engine::Ref<engine::Image> ui_imgIcon;
    engine::OptionalRef<engine::Label> ui_textCount, ui_textName;
    engine::OptionalRef<engine::Widget> ui_imgLight;
    engine::OptionalRef<engine::Button> btn;  // there only while a click does something

    using Action = std::function<void()>;
    void InitReward(const GameReward::RewardData&, Action onClick = {});
    void InitRewardCostume(const Costume::CostumeData& costume, Action click = {}) {
        InitReward(GameReward::RewardData(costume), std::move(click));
    }
    void OnClick() {
        if (const Action run = onClick) run();
    }
    FIELDS_AFTER(engine::Behaviour, ui_imgIcon, ui_textCount, ui_textName, ui_imgLight, btn);
    CALLS(OnClick);

private:
    Action onClick;
};
