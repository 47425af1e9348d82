// The first page after a match: victory or defeat, and who took which place. Meanwhile the player's rewards are worked out; then it
// leads on to the summary, or back out.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "foundation/time/Timmer.h"
#include "gamedata/reward/EndgameRewardData.h"
#include "screens/hud/end/Honour.h"
#include "screens/hud/end/PlaceRow.h"
#include "ui/Screen.h"

class GameOverPage : public Screen<GameOverPage> {
public:
    using EndgameRewardData = GameReward::Endgame::EndgameRewardData;
    static constexpr std::string_view source = "pages/GameOverPage";

    float wiattingContinue = 12;  // seconds until it goes on by itself
    engine::Ref<engine::Node> t_popup;
    engine::Ref<engine::Button> btn;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Label> caption, winners;
    engine::Ref<engine::Piece> plate;
    engine::Ref<engine::Node> glory;  // only for those who won
    engine::Ref<engine::Grid> grid;
    engine::Ref<PlaceRow> player;  // all of them, the best first
    engine::Ref<engine::Grid> titles;  // what everybody was best at
    engine::Ref<Honour> title;

    std::int32_t WinnerTeam = -1;  // -1: nobody
    std::optional<EndgameRewardData> reward;

    static GameOverPage* OpenPage(std::int32_t winnerTeam);
    void OnInit() override;
    void OnContinue();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, wiattingContinue, t_popup, btn, anim, caption, winners, plate, glory, grid, player, titles, title);
    CALLS_AFTER(Page, OnContinue);

private:
    engine::Routine OnAnimationEndGame(bool isWinner);
    void ShowWinners();
    void ShowPlaces();
    void ShowTitles();
    void TakeResult();
    void OpenContinue();
    void HandOver();

    bool isFinsih = false;  // it may go on
    Service::Timmer::Timer conclusion;
};
