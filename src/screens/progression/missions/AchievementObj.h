// One achievement: the progress on its current tier, and what that brings.
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Image.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Slider.h"
#include "player/views/Progression.h"

class AchievementObj : public engine::Behaviour {
public:
    engine::Ref<engine::Widget> ui_content;  // fades once all tiers are claimed
    engine::Ref<engine::Image> ui_imgIcon, ui_imgRewardIcon;
    engine::Ref<engine::Label> lb_name, lb_progress, lb_rewardAmount;
    engine::Ref<engine::Slider> ui_imgProgress;
    engine::Ref<engine::Node> t_reward;  // hidden on the achievements of other players
    engine::Ref<engine::Button> bt_claim;

    void Init(const User::Inspector::UserAchievementData&, bool isOwner);
    void OnClaim();
    FIELDS_AFTER(engine::Behaviour, ui_content, ui_imgIcon, ui_imgRewardIcon, lb_name, lb_progress, lb_rewardAmount, ui_imgProgress,
                 t_reward, bt_claim);
    CALLS(OnClaim);

private:
    std::optional<User::Inspector::UserAchievementData> userdata;
};
