// The first view after a match: the hero steps forward, bars fill, points race, and the rewards drop in one by one. It only shows
// what is already in the record.
#pragma once
#include "engine/widgets/Grid.h"
#include "engine/widgets/Piece.h"
#include "engine/widgets/Table.h"
#include "foundation/sound/Sound.h"
#include "gamedata/reward/EndgameRewardData.h"
#include "screens/hud/end/SummaryBar.h"
#include "screens/hud/end/SummaryReward.h"
#include "screens/shared/CharacterPreview.h"

class PlayingData;

// Init has to come before Play, since it copies the record that the private helpers and routines
// read. The object must stay alive while Play runs, because the routines use its fields after
// every wait.
class SummaryProgressboard : public engine::Behaviour {
public:
    using EndgameRewardData = GameReward::Endgame::EndgameRewardData;

    // The hero, and whether the player has won.
    engine::Ref<engine::Image> img_character;
    // A copy of ground is placed under the hero's preview. The header is hidden until the hero has
    // stepped forward, and glory appears with it only after a win.
    engine::Ref<engine::Node> ground, header, glory;
    engine::Ref<engine::Piece> plate;
    engine::Ref<engine::Label> caption;

    // What the hero has learned.
    engine::Ref<engine::Node> t_character, t_efflvup, t_effblessing;
    engine::Ref<engine::Label> heroName, ui_Lv, ui_textExpAdd;
    // ui_Stamina starts at 0 and is filled only for a blessed match.
    engine::Ref<engine::Slider> fill_ExpProgress, ui_Stamina;

    engine::Ref<engine::Table> rows;  // all on the tray, one below the other
    // RankUp is hidden if the rules of the match bring no rank points.
    engine::Ref<SummaryBar> Player, RankUp;
    // Judged by the level before the match, so reaching the highest level just now doesn't show it
    // yet.
    engine::Ref<engine::Node> t_levelMax;

    engine::Ref<engine::Grid> gridScore;
    engine::Ref<engine::Node> t_streak, pEffectReward, streakBonus;
    // Lit from the first element on, one for each win of the streak, so their order here is the
    // order on screen.
    std::vector<engine::Ref<engine::Piece>> ui_imgDots;
    // The streak's share of both kinds of points, which the other numbers leave out.
    engine::Ref<engine::Label> ui_battlepass_bonus, ui_rank_bonus;
    engine::Ref<engine::Node> t_Rampage, t_battlepassupdate;
    // Both count up from 0.
    engine::Ref<LabelNumberRun_> label_rampagepoint, lb_battlepass;
    // The colour of the rampage points while they count, and once they have stopped.
    engine::Color color_rampageRunning, color_rampageFinisih;

    engine::Ref<engine::Grid> grid, gridMany;  // more than six rewards stand in two lines
    engine::Ref<SummaryReward> pReward, pRewardMany;
    // t_unranked needs both: a match that isn't public and a record without rank points.
    engine::Ref<engine::Node> t_noreward, t_unranked;

    // All in seconds. time_rewardwaiting is waited after each reward, the others once in a run.
    float time_moveToFront = 0.3f, time_waitStarting = 0.4f, time_waitStartExpPlayerBar = 0.1f, time_waitStartExpRankBar = 0.2f,
          time_waitStartWinStreakPoint = 0.1f, time_rewardwaiting = 0.14f;

    void Init(const EndgameRewardData&, const PlayingData* playing, bool isWin);
    engine::Routine Play();  // until the player may go on
    void Disabled() override;  // whatever still runs ends

    FIELDS_AFTER(engine::Behaviour, img_character, ground, header, glory, plate, caption, t_character, t_efflvup, t_effblessing, heroName,
                 ui_Lv, ui_textExpAdd, fill_ExpProgress, ui_Stamina, rows, Player, RankUp, t_levelMax, gridScore, t_streak, pEffectReward,
                 streakBonus, ui_imgDots, ui_battlepass_bonus, ui_rank_bonus, t_Rampage, t_battlepassupdate, label_rampagepoint,
                 lb_battlepass, color_rampageRunning, color_rampageFinisih, grid, gridMany, pReward, pRewardMany, t_noreward, t_unranked,
                 time_moveToFront, time_waitStarting, time_waitStartExpPlayerBar, time_waitStartExpRankBar, time_waitStartWinStreakPoint,
                 time_rewardwaiting);

private:
    void InitProfile(), InitCharacter(), InitScores();
    engine::Routine StateMoveHeroToFront(), StateCharacter();
    engine::Routine StateLevel(), StateWinStreakUp(), StateRankUp();
    engine::Routine WinningStreak(), StateRampageRuning(), StateBattlePassRuning(), StateGenRewards();

    // Null if the match has no launch mode; users of it test that first.
    const LaunchMode::LaunchModeData* Rules() const { return reward.Match.launchMode; }
    const EndgameRewardData::WinningStreakRewardData* StreakBonus() const;
    std::int32_t GetNextWinningStreakCount() const;
    std::int32_t BattlePassPoint() const;
    std::int32_t RankBefore() const { return reward.Previous.RankExp; }
    // The full gain, including the streak bonus: 1000 before and 25 gained make 1025.
    std::int32_t RankAfter() const { return reward.Previous.RankExp + reward.ProgressReward.RankExp; }
    bool isHaveRankingReward() const { return Rules() && Rules()->reward.isRank; }
    // Decides whether Play leaves the bars and rewards until last. Add any new step that opens a
    // page here too.
    bool IsHaveYeildUp() const { return StreakBonus() || reward.ProgressReward.LvPlayer.isLvUp || reward.ProgressReward.isRankUp; }

    EndgameRewardData reward;
    engine::Ref<PlayingData> playing;
    bool isWin = false;
    engine::Ref<CharacterPreview> preview;
    // Set while the rampage points are counting.
    engine::Ref<engine::SoundSource> runningPoints;
};
