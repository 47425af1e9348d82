/*
 * Shows what a match has brought, from a copy of its reward record. Init puts the bars and labels
 * in their state before the match and hides what is to appear later; Play then reveals it step by
 * step. Steps started with Run go on side by side, while those awaited hold up the next one.
 * Level-ups, rank-ups and streak bonuses open pages of their own, so in that case the bars and
 * rewards move to the end of the sequence. Disabled ends the sound and the hero preview, which
 * live outside these steps.
 */
#include "screens/hud/end/SummaryProgressboard.h"

#include "engine/Time.h"
#include "engine/motion/Moves.h"
#include "engine/widgets/Written.h"
#include "foundation/scene/GameObj.h"
#include "foundation/text/function_string.h"
#include "gamedata/GameConfigData.h"
#include "gamedata/heroes/CharacterData.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/progress/BattlePassData.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/SeasonRankData.h"
#include "match/player/PlayingData.h"
#include "player/analytics/EngineAnalytics.h"
#include "player/tools/UtilsCharacter.h"
#include "player/views/Profile.h"
#include "player/views/Stat.h"
#include "screens/hud/end/LevelUpPage.h"
#include "screens/hud/end/WinningStreakPage.h"
#include "screens/shared/profile/AvatarProfileData.h"

using GameResource::ResourceType;
using GameReward::RewardData;

namespace {

constexpr float betweenScores = 0.35f;
constexpr std::size_t inOneLine = 6;

std::string Plus(std::int32_t points) { return "+" + function_string::WithGroups(points); }

// The highest level counts as full. Without a player there are no steps.
float ShareOf(const ProgressSystem::LevelData& level) {
    return level.ProgressExps.empty() ? 0 : level.IsMaxLevel() ? 1 : level.Subtract.Percent;
}
// No rank gives an empty bar; the last rank, which has no next one, a full bar.
float ShareOf(const RankData* rank, std::int32_t points) {
    return !rank ? 0 : rank->GetNextRank() ? rank->GetPercentUpgradeRank(points) : 1;
}

}  // namespace

// ---- how it stood before

void SummaryProgressboard::Init(const EndgameRewardData& r, const PlayingData* me, bool isWinner) {
    reward = r;
    // The Ref holds a non-const PlayingData, hence the cast. Null is accepted: the name stays
    // empty and no hero steps forward.
    playing = const_cast<PlayingData*>(me);
    isWin = isWinner;
    header->SetActive(false);
    glory->SetActive(false);
    InitProfile();
    InitCharacter();
    InitScores();
    // Comes last, when the calls above have decided which rows are visible.
    rows->LayOut();
}

void SummaryProgressboard::InitProfile() {
    // The level before is worked out from the old experience, while the level after is taken ready
    // from the record.
    const auto before = ProgressSystem::LevelData::GetLvData(reward.Previous.Exp, ProgressSystem::ProgressType::player);
    const ProgressSystem::LevelData& after = reward.ProgressReward.LvPlayer;
    Player->Init({.Exp = RewardData::GetTotalResource(reward.Resources, ResourceType::Exp),
                  .CurrentExp = ShareOf(before),
                  .NextExp = ShareOf(after),
                  .FinalLevel = after.Level,
                  .isUp = after.isLvUp});
    // The bar starts with the old level as its text; the new one went into FinalLevel above.
    Player->ui_textLv->text = std::to_string(before.Level);
    engine::ShowWritten(*Player->ui_textName, playing ? playing->userName() : "");
    const auto* hero = playing ? playing->playingInfo().playingCompact.CharacterData() : nullptr;
    Player->ui_imgIcon->texture = hero ? hero->CharacterAvatar() : nullptr;
    // The hero's picture set above remains only if there is no account to take a profile picture
    // from.
    if (Owner::User) AvatarProfileData::SetAvatarUITexture(*Owner::User->Profile, Player->ui_imgIcon.Get());
    t_levelMax->SetActive(before.Level >= GameConfigData::player.max_lv);

    RankUp->GetNode()->SetActive(isHaveRankingReward());
    // A party's match, for example; its winning streak may still bring rank points.
    t_unranked->SetActive(!reward.Match.isPublic && reward.ProgressReward.RankExp == 0);
    const RankData *rank = RankData::GetRank(RankBefore()), *reached = RankData::GetRank(RankAfter());
    const EndgameRewardData::WinningStreakRewardData* bonus = StreakBonus();
    const bool isUp = reward.ProgressReward.isRankUp;
    // The record's points include the streak bonus, which gets a label of its own later and is
    // taken out here. With 100 before, 25 gained and 5 of them bonus, the bar announces 20 but
    // still ends at 125.
    RankUp->Init({.Exp = reward.ProgressReward.RankExp - (bonus ? bonus->RankExp : 0),
                  .CurrentExp = ShareOf(rank, RankBefore()),
                  .NextExp = ShareOf(isUp ? reached : rank, RankAfter()),
                  .FinalLevel = RankAfter(),
                  .isUp = isUp});
    RankUp->ui_textLv->text = function_string::WithGroups(RankBefore());
    RankUp->ui_textName->text = rank ? rank->RankDisplayName() : "";
    RankUp->ui_imgIcon->texture = rank ? rank->Icon() : nullptr;
}

void SummaryProgressboard::InitCharacter() {
    for (const auto& hidden : {t_character, t_effblessing, t_efflvup}) hidden->SetActive(false);
    const auto* hero = Character::CharacterData::GetCharacterData(reward.CharacterID);
    // Leaves the hero's part hidden if the match gave no hero experience or the hero is unknown.
    if (!reward.isCharacterExp || !hero) return;
    const std::int32_t gain = RewardData::GetTotalResource(reward.Resources, ResourceType::CharacterExp);
    const ProgressSystem::LevelData& level = reward.ProgressReward.LvCharacter;
    heroName->text = hero->Name();
    ui_textExpAdd->text = gain > 0 ? Plus(gain) : "";
    ProgressSystem::CharacterLevelHandle(level, ui_Lv.Get(), nullptr, nullptr, nullptr);
    // Unlike the bars for player and rank, this one is set straight to its final value. Only the
    // stamina bar moves, in StateCharacter.
    fill_ExpProgress->SetValue(ShareOf(level));
    ui_Stamina->SetValue(0);
    t_efflvup->SetActive(level.isLvUp);
}

void SummaryProgressboard::InitScores() {
    for (const auto& hidden : {t_streak, pEffectReward, streakBonus, t_Rampage, t_battlepassupdate, t_noreward}) hidden->SetActive(false);
    // Both are samples: StateGenRewards copies one of them for each reward and activates the copy.
    pReward->GetNode()->SetActive(false);
    pRewardMany->GetNode()->SetActive(false);
    // The same three conditions decide whether the score routines show anything. Keep them in
    // step, or the tray stands empty or a score stays hidden.
    const bool isAny = GetNextWinningStreakCount() > 0 || reward.AllRampagePoints > 0 || BattlePassPoint() != 0;
    gridScore->GetNode()->GetParent()->SetActive(isAny);
}

// ---- what the match was worth

const GameReward::Endgame::EndgameRewardData::WinningStreakRewardData* SummaryProgressboard::StreakBonus() const {
    // A bonus in the record is ignored while the feature is locked. The pointer leads into reward
    // and holds until Init replaces the record.
    const bool isOpen = FeatureUnlocking::isUnlockedFeature(FeatureDefine::winstreak);
    return isOpen && reward.WinningStreakReward ? &*reward.WinningStreakReward : nullptr;
}
std::int32_t SummaryProgressboard::GetNextWinningStreakCount() const {
    // A lost match counts as 0, whatever the account says, so no dots appear for it.
    const bool isCounted = Rules() && Rules()->gameplay.isWinStreak && FeatureUnlocking::isUnlockedFeature(FeatureDefine::winstreak);
    return isCounted && isWin && Owner::User ? Owner::User->Stat->WinStreak() : 0;
}
std::int32_t SummaryProgressboard::BattlePassPoint() const {
    if (!Rules() || !Rules()->reward.isBattlePass) return 0;
    // The streak's share is shown on its own label. Of 30 points with a bonus of 10, this returns
    // 20.
    return reward.ProgressReward.BattlePass - (StreakBonus() ? StreakBonus()->BattlePass : 0);
}

// ---- in this order

engine::Routine SummaryProgressboard::Play() {
    co_await engine::NextFrame();
    co_await StateMoveHeroToFront();
    co_await engine::Seconds(time_moveToFront);
    plate->paint = engine::Load<engine::Paint>(isWin ? "sun" : "slate");
    caption->text = LanguageTools::LoadName(isWin ? "match_won" : "match_lost");
    // Takes its colour from the paint just loaded, so the plate must be painted first.
    caption->effectColor = plate->paint->outline;
    header->SetActive(true);
    glory->SetActive(isWin);
    co_await engine::Seconds(time_waitStarting);

    // Celebrations come last, when everything else is visible.
    const bool isHighlight = IsHaveYeildUp();
    // Without a celebration, bars and rewards start at once and run beside the scores.
    if (!isHighlight) {
        Run(StateLevel());
        Run(StateGenRewards());
    }
    Run(StateCharacter());
    co_await engine::Seconds(betweenScores);
    Run(WinningStreak());
    co_await engine::Seconds(betweenScores);
    Run(StateRampageRuning());
    co_await engine::Seconds(betweenScores);
    Run(StateBattlePassRuning());
    // Returns once the last score has been started, so some of the steps above may still be
    // running.
    if (!isHighlight) co_return;
    co_await engine::Seconds(0.5);
    // Awaited this time: the rewards wait until the pages opened by StateLevel have been closed.
    co_await StateLevel();
    co_await StateGenRewards();
}

void SummaryProgressboard::Disabled() {
    // Normally the sound goes when the points have finished counting; this covers leaving before
    // that.
    if (runningPoints) engine::Destroy(runningPoints.Get());
    if (preview) preview->Close();
}

engine::Routine SummaryProgressboard::StateMoveHeroToFront() {
    const Playing::Compact* loadout = playing ? &playing->playingInfo().playingCompact : nullptr;
    const auto* hero = loadout ? loadout->CharacterData() : nullptr;
    // Closes the hero of an earlier run before the reference to it is overwritten.
    if (preview) preview->Close();
    // Null without a hero, so later uses of preview test it first.
    preview = hero ? CharacterPreview::Start(*hero, *loadout, *img_character, playing->userTeam()) : nullptr;
    if (preview) {
        preview->FixPreviewScalePerfectSize();
        preview->SetParentDestory(GetNode());
        preview->UpdateRotate(160);
        preview->avatar()->animation->OnCharacterVoiceActive(true);
        Service::GameObj::Created(ground.Get(), preview->GetNode())->SetActive(true);
    }
    co_await engine::NextFrame();
    Sound::Play(Sound::Playlist().sfx_movepage);
    if (preview) preview->avatar()->animation->OnAnimForce(AnimState::idle_main);
}

// A rested hero earns more; the bar shows how much stamina is left today.
engine::Routine SummaryProgressboard::StateCharacter() {
    if (!reward.isCharacterExp) co_return;
    t_character->SetActive(true);
    if (!reward.isBlessing || !Owner::User) co_return;
    co_await engine::Seconds(0.3);
    Sound::Play(Sound::Playlist().sfx_blessing);
    t_effblessing->SetActive(true);
    const auto hero = Owner::Tools()->Character->FindUserCharacter(reward.CharacterID);
    // A hero who isn't found counts as 0: the loop doesn't run and the bar stays empty.
    const float left = hero ? hero.Stamina().RemainingPercent() : 0;
    for (float time = 0; time < left;) {
        co_await engine::NextFrame();
        time += engine::GameStep();
        // The elapsed game time is itself the bar's value. With 0.6 left, a step from 0.59 to 0.61
        // is cut to 0.6, so the bar can't overshoot.
        ui_Stamina->SetValue(std::min(time, left));
    }
}

// ---- levels

engine::Routine SummaryProgressboard::StateLevel() {
    co_await StateWinStreakUp();
    co_await engine::Seconds(time_waitStartExpPlayerBar);
    // Started, not awaited: the page has to open when the bar reaches the level, not when its
    // whole movement is over.
    Run(Player->RunExpUpdate());
    if (reward.ProgressReward.LvPlayer.isLvUp) {
        co_await engine::Until([this] { return Player->isAtLevel(); });
        LevelUpPage::OpenLevel(reward.ProgressReward.LvPlayer.Level, {});
        // The page's Instant is empty once it has closed; only then does the rank bar get its
        // turn.
        co_await engine::Until([] { return !LevelUpPage::Instant; });
    }
    if (!isHaveRankingReward()) co_return;
    co_await engine::Seconds(time_waitStartExpRankBar);
    Run(RankUp->RunExpUpdate());
    if (!reward.ProgressReward.isRankUp) co_return;
    co_await engine::Until([this] { return RankUp->isAtLevel(); });
    co_await StateRankUp();
}

engine::Routine SummaryProgressboard::StateWinStreakUp() {
    const EndgameRewardData::WinningStreakRewardData* bonus = StreakBonus();
    // The bonus points into reward, not into a local, so it is still valid after the waits below.
    if (!bonus) co_return;
    Sound::Play(Sound::Playlist().sfx_get_winstreakreward);
    WinningStreakPage::OpenPage(*bonus);
    co_await engine::Until([] { return !WinningStreakPage::Instant; });
    Sound::Play(Sound::Playlist().sfx_rankShowup);
    // The labels are filled and shown only after the page has closed.
    ui_battlepass_bonus->text = Plus(bonus->BattlePass);
    ui_rank_bonus->text = Plus(bonus->RankExp);
    streakBonus->SetActive(true);
}

engine::Routine SummaryProgressboard::StateRankUp() {
    const RankData *before = RankData::GetRank(RankBefore()), *now = RankData::GetRank(RankAfter());
    // The rank before may be missing and is then reported as -1. The new one is dereferenced, so a
    // record with isRankUp needs a rank for RankAfter.
    EngineAnalytics::SeasonRankAnalytic::OnSeasonRankUp(before ? std::int32_t(before->Rank) : -1, std::int32_t(now->Rank));
    LevelUpPage::OpenRank(before, *now);
    co_await engine::Until([] { return !LevelUpPage::Instant; });
    // Name and icon still show the old rank from InitProfile until the page has closed.
    RankUp->ui_textName->text = now->RankDisplayName();
    RankUp->ui_imgIcon->texture = now->Icon();
}

// ---- scores

engine::Routine SummaryProgressboard::WinningStreak() {
    const std::int32_t count = GetNextWinningStreakCount();
    if (count < 1) co_return;
    co_await engine::Seconds(time_waitStartWinStreakPoint);
    Sound::Play(Sound::Playlist().sfx_get_winstreakpoint);
    // Streaks longer than the row light all of it. With five dots, a streak of 3 gives last = 2
    // and lights three; a streak of 8 gives last = 4.
    const std::int32_t last = std::min(count, std::int32_t(ui_imgDots.size())) - 1;
    for (std::int32_t i = 0; i < std::int32_t(ui_imgDots.size()); ++i)
        ui_imgDots[std::size_t(i)]->paint = engine::Load<engine::Paint>(i <= last ? "sun" : "track");
    t_streak->SetActive(true);
    // Activating an entry changes what the grid holds, so it is arranged again.
    gridScore->LayOut();
    engine::Node* newest = ui_imgDots[std::size_t(last)]->GetNode();
    newest->SetLocalScale({1.7f, 1.7f, 1});
    engine::ScaleTo(newest, {1, 1, 1}, 0.3f);
    // Shown only when the last dot of the row is lit.
    pEffectReward->SetActive(last == std::int32_t(ui_imgDots.size()) - 1);
}

engine::Routine SummaryProgressboard::StateRampageRuning() {
    if (reward.AllRampagePoints < 1) co_return;
    Sound::Play(Sound::Playlist().sfx_mvpShowup);
    t_Rampage->SetActive(true);
    gridScore->LayOut();
    // Created before the count starts, because the callback below destroys it at the end.
    runningPoints = Sound::CreatedAudio(Sound::Playlist().sfx_runingPoints, 0, true, t_Rampage.Get());
    label_rampagepoint->ui_text->color = color_rampageRunning;
    label_rampagepoint->Run(0, reward.AllRampagePoints, [this] {
        label_rampagepoint->ui_text->color = color_rampageFinisih;
        if (runningPoints) engine::Destroy(runningPoints.Get());
    });
    // The hero taunts only after a win, and only if there is a preview.
    if (isWin && preview) preview->avatar()->animation->OnAnimForce(AnimState::taunt);
}

engine::Routine SummaryProgressboard::StateBattlePassRuning() {
    if (BattlePassPoint() == 0) co_return;
    t_battlepassupdate->SetActive(true);
    gridScore->LayOut();
    lb_battlepass->Run(0, BattlePassPoint());
}

// ---- rewards

engine::Routine SummaryProgressboard::StateGenRewards() {
    const RewardData::List all = reward.GetSummaryRewards();
    const bool isMany = all.size() > inOneLine;
    // Grid and sample are chosen together: six rewards go into grid, seven into gridMany.
    engine::Grid& list = isMany ? *gridMany : *grid;
    const SummaryReward& sample = isMany ? *pRewardMany : *pReward;
    t_noreward->SetActive(all.empty());
    for (const RewardData& one : all) {
        SummaryReward* item = Service::GameObj::Created(&sample, list.GetNode());
        // InitScores has hidden the sample, so its copy has to be switched on.
        item->GetNode()->SetActive(true);
        item->Init(one, reward.isBlessing);
        list.LayOut();
        Sound::Play(Sound::Playlist().sfx_get_reward);
        // The pause follows each reward, so seven of them take about one second at the default of
        // 0.14.
        co_await engine::Seconds(time_rewardwaiting);
    }
}
