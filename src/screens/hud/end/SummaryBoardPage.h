// What a match was worth, then everybody who played it, and whether they go on together.
//
//     SummaryBoardPage::OpenPage(reward, winnerTeam);
//
// The first view is SummaryProgressboard, the second SummaryAllplayer; SummaryReplay holds the vote on playing again. The record has
// everything before this opens.
#pragma once
#include "engine/widgets/Backdrop.h"
#include "engine/widgets/Button.h"
#include "screens/hud/end/SummaryAllplayer.h"
#include "screens/hud/end/SummaryProgressboard.h"
#include "screens/hud/end/SummaryReplay.h"
#include "ui/Screen.h"

class SummaryBoardPage : public Screen<SummaryBoardPage> {
public:
    using EndgameRewardData = GameReward::Endgame::EndgameRewardData;
    static constexpr std::string_view source = "pages/SummaryBoardPage";

    engine::Ref<SummaryProgressboard> progressBoard;
    engine::Ref<SummaryAllplayer> allPlayer;
    engine::Ref<SummaryReplay> replay;
    engine::Ref<engine::Backdrop> behind;
    engine::Ref<engine::Button> Next, Exit, ExitOnly, PlayAgain;  // ExitOnly: where nobody can play again

    static SummaryBoardPage* OpenPage(const EndgameRewardData&, std::int32_t winnerTeam);
    void OnInit() override;
    engine::Routine OnLoad() override;
    void OnClose() override;

    void OnNext();
    void OnPlayAgain();
    void OnHome();
    void LetgoReplay();  // all who agreed leave for the next room

    bool isWin() const;
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, progressBoard, allPlayer, replay, behind, Next, Exit, ExitOnly, PlayAgain);
    CALLS_AFTER(Page, OnNext, OnPlayAgain, OnHome);

private:
    engine::Routine InitAllplayer();
    void ShowIsland();
    bool Leaves();  // true for the first call only
    const LaunchMode::LaunchModeData::GamePlay* Rules() const {
        return m_reward.Match.launchMode ? &m_reward.Match.launchMode->gameplay : nullptr;
    }

    EndgameRewardData m_reward;
    std::int32_t m_winnerTeam = -1;
    bool isLeaving = false, isPlayersFirst = false;
};
