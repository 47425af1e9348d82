// Ranks: the player's own, the best players of the world, and what the season brings.
//
//     MainMenuPage::LeaveMenu([] { return RankTirePage::OpenPage(); });
#pragma once
#include "screens/progression/rank/RankDisplay.h"
#include "screens/progression/rank/RewardInfoDisplay.h"
#include "screens/progression/rank/SeasonPiece.h"
#include "screens/progression/rank/WorldRankDisplay.h"
#include "screens/shared/navigation/NavigationContainer.h"
#include "ui/Screen.h"

class RankTirePage : public Screen<RankTirePage> {
public:
    static constexpr std::string_view source = "pages/RankTirePage";

    NavigationContainer::NavigationContainerData navigationContainerData;
    engine::Ref<RankDisplay> rankDisplay;
    engine::Ref<WorldRankDisplay> worldrankDisplay;
    engine::Ref<RewardInfoDisplay> rewardInfoDisplay;
    engine::Ref<engine::Widget> tray;  // takes the width that is left beside the other parts
    engine::Ref<SeasonPiece> piece;
    engine::Ref<engine::Node> player;
    std::string tab;  // none: the player's own rank

    void OnInit() override;
    void Open(const engine::Cause&);
    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, navigationContainerData, rankDisplay, worldrankDisplay, rewardInfoDisplay, tray, piece, player);
    CALLS_AFTER(Page, Open);
};
