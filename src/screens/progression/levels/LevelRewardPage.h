// What the player's levels bring: a ladder, and below it what the chosen level brings. Some levels have a bonus for players who reach
// them soon after they have created their account.
//
//     MainMenuPage::LeaveMenu([] { return LevelRewardPage::OpenPage(); });
#pragma once
#include "engine/widgets/Grid.h"
#include "screens/progression/LevelLadder.h"
#include "screens/progression/levels/LevelRewardObj.h"
#include "ui/Screen.h"

class LevelRewardPage : public Screen<LevelRewardPage> {
public:
    static constexpr std::string_view source = "pages/LevelRewardPage";

    engine::Ref<LevelLadder> ladder;

    // The chosen level.
    engine::Ref<engine::Widget> rewardContent;  // takes the width that the bonus leaves
    engine::Ref<engine::Piece> img_reward_bg;
    engine::Ref<engine::Image> img_reward;
    engine::Ref<engine::Label> lb_detail, lb_reward, lb_claim;
    engine::Ref<engine::Node> obj_claim;  // it was taken
    engine::Ref<engine::Button> btn_levelClaim;

    // Its bonus.
    engine::Ref<engine::Node> t_mission, missed;  // the bonus for speed; its time is over
    engine::Ref<engine::Label> lb_missionGoal, lb_missionDetail;
    engine::Ref<engine::Grid> itemSlotContainer;
    engine::Ref<Obj> rewardSlot;
    engine::Ref<engine::Button> btn_missionButton;

    static LevelRewardPage* OpenPage(engine::Node* parent = nullptr);

    void OnInit() override;
    void Select(std::int32_t level);
    void OnCliam();
    void OnCliamMission();
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ladder, rewardContent, img_reward_bg, img_reward, lb_detail, lb_reward, lb_claim, obj_claim, btn_levelClaim,
                 t_mission, missed, lb_missionGoal, lb_missionDetail, itemSlotContainer, rewardSlot, btn_missionButton);
    CALLS_AFTER(Page, OnCliam, OnCliamMission);

private:
    const ProgressData& Chosen() const;
    void ShowDetail();
    void ShowMission(const ProgressData&);
    void Refresh(bool isHopping);
    std::int32_t currentSelectLv = 0;
};
