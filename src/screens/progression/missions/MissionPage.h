// The missions of the day and the bonus that they fill up.
//
//     NavigationBar::OnOpen(MenuType::mission, [] { return MissionPage::OpenPage(); });
//
// Missions are dealt as soon as the player is in the menu, so that everything counts from then on. A completed board is followed by a
// harder one, but not before the player has left the page.
#pragma once
#include "screens/boxes/ChestObj.h"
#include "screens/progression/missions/DailyMissionObj.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "ui/Screen.h"

class MissionPage : public Screen<MissionPage> {
public:
    static constexpr std::string_view source = "pages/MissionPage";

    NavigationContainer::NavigationContainerData navigationContainerData;
    engine::Ref<engine::Grid> ui_grid;
    engine::Ref<DailyMissionObj> pBar;

    // The bonus.
    engine::Ref<engine::Image> ui_imgReward;
    engine::Ref<engine::Piece> rewardGround;
    engine::Ref<engine::Label> rewardName, ui_textProgress, ui_textTimeExpire;
    engine::Ref<engine::Slider> ui_imgProgressBar;
    engine::Ref<engine::Button> ui_btClaimBonus;

    engine::Ref<engine::Grid> chests;
    std::vector<engine::Ref<ChestObj>> chestObjs;  // the last one has no ID: it is that of a festival

    static void CheckAndUpdateProgress();  // called by the menu: deals missions, and shows how many are completed

    void OnInit() override;
    void ClaimMission(const User::Inspector::UserMissionData&);
    void OnClaimBonus();
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, navigationContainerData, ui_grid, pBar, ui_imgReward, rewardGround, rewardName, ui_textProgress, ui_textTimeExpire,
                 ui_imgProgressBar, ui_btClaimBonus, chests, chestObjs);
    CALLS_AFTER(Page, OnClaimBonus);

private:
    static void GenerateMission();
    void RefreshMissionObjs();
    void RefreshBonusMission();
    void InitChestBox();
};
