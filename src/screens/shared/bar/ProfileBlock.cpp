/*
 * Fills the player's block from the profile, progression and achievements, and plays the animation
 * for gained experience. `tweenState` decides who may touch the widgets: while it is not Finish,
 * Show only remembers what was asked and Refresh does nothing. ShowGain runs Filling, then for a
 * new level LevelUpPage and a second Filling, and at last Hiding. When the fade ends,
 * OnProfileUpdateDone returns to Finish and applies the remembered visibility.
 */
#include "screens/shared/bar/ProfileBlock.h"

#include "engine/Time.h"
#include "engine/widgets/Written.h"
#include "foundation/scene/Manager.h"
#include "foundation/sound/Sound.h"
#include "gamedata/progress/FeatureUnlocking.h"
#include "gamedata/progress/ProgressData.h"
#include "player/tools/UtilsAchievement.h"
#include "player/tools/UtilsProgression.h"
#include "player/views/Profile.h"
#include "player/views/Progression.h"
#include "screens/hud/end/LevelUpPage.h"
#include "screens/menu/MainMenuPage.h"
#include "screens/progression/levels/LevelRewardPage.h"
#include "screens/shared/profile/AvatarProfileData.h"
#include "screens/social/PlayerProfilePage.h"
#include "ui/Page.h"
#include "ui/motion/AwakeREUItween.h"

namespace {

// Whether gifts for levels that the player has reached are waiting, those for speed included.
bool HasLevelReward(std::int32_t level) {
    const UtilsProgression& claims = *Owner::Tools()->Progression;
    // The search starts at 2, so level 1 is never asked for a gift. The first gift found ends it.
    for (std::int32_t lv = 2; lv <= level; ++lv) {
        if (claims.IsCanClaimLevelReward(lv)) return true;
        const auto quick = PlayerProgressData::GetByLv(lv)->MissionReward();
        if (!quick || quick->MissionDurationDay == 0 || !claims.IsCanClaimLevelMissionReward(lv)) continue;
        // A speed gift counts only while its time since the creation of the profile still runs:
        // with a MissionDurationDay of 3, a profile created on the 10th at noon counts until the
        // 13th at noon.
        if (Owner::User->Profile->CreateAt().AddDays(quick->MissionDurationDay) >= Service::Time::TimeServer::master.Time()) return true;
    }
    return false;
}

}  // namespace

void ProfileBlock::Show(bool shown) {
    // The wish is stored before the check below, so that OnProfileUpdateDone can carry it out once
    // the gain is over. Without a signed-in user it is always false.
    isShown = shown && Owner::User;
    if (tweenState != TweenState::Finish) return;  // a gain is being shown: this follows afterwards
    GetNode()->SetActive(isShown);
    if (isShown) Refresh();
}

void ProfileBlock::Refresh() {
    if (!Owner::User || !Owner::Tools() || tweenState != TweenState::Finish) return;
    const auto& own = *Owner::User;
    engine::ShowWritten(*ui_textUserName, own.Profile->DisplayName());
    AvatarProfileData::SetAvatarUITexture(*own.Profile, ui_imgUser.Get());
    const ProgressSystem::LevelData level = own.Progression->Lv();
    ShowLevel(level);
    const RankData* rank = RankData::GetRank(own.Profile->Rank());
    ui_imgRank->GetNode()->SetActive(rank);
    if (rank) ui_imgRank->texture = rank->Icon();

    t_notifProfile->SetActive(Owner::Tools()->Achievement->AchivementNotifCount() > 0);
    t_notifProgressReward->SetActive(HasLevelReward(level.Level));
    t_progressRewards->SetActive(isMenu && FeatureUnlocking::isUnlockedFeature(FeatureDefine::progressreward));
    booster->GetNode()->SetActive(isMenu && FeatureUnlocking::isUnlockedFeature(FeatureDefine::booster));
}

void ProfileBlock::ShowLevel(const ProgressSystem::LevelData& level) {
    ProgressSystem::PlayerProfileLevelHandle(level, ui_textLv.Get(), nullptr, nullptr, t_levelMax.Get());
    ui_imgExpProgress->SetValue(level.IsMaxLevel() ? 1 : level.Subtract.Percent);
}

// ---- a gain

void ProfileBlock::ShowGain(std::int32_t expAfter, std::int32_t gain, const ProgressSystem::LevelData& after) {
    // A player who was already at the highest level has nothing to fill. Reaching that level with
    // this very gain is still shown.
    if (!Owner::User || (after.IsMaxLevel() && !after.isLvUp)) return;
    // Rest has to come first, because Refresh returns at once unless the state is Finish. Only
    // after both may the state become BeforeStart, which then keeps other calls of Show and
    // Refresh from disturbing the animation.
    Rest();
    Refresh();
    tweenState = TweenState::BeforeStart;
    GetNode()->SetActive(true);
    t_bgLevelUp->SetActive(true);
    t_progressRewards->SetActive(false);
    booster->GetNode()->SetActive(false);
    anim->Stop();
    anim->Play();

    // The old state is computed back from the new total: an `expAfter` of 1200 with a gain of 300
    // is looked up at 900.
    const auto before = ProgressSystem::LevelData::GetLvData(expAfter - gain, ProgressSystem::ProgressType::player);
    const float reached = after.IsMaxLevel() ? 1 : after.Subtract.Percent;
    const auto leave = [this] { hiding = Run(Hiding()); };
    // Within one level a single filling is enough, for example from 0.4 to 0.7. With a new level
    // the bar first runs to 1 under the old level number, and after LevelUpPage it starts again
    // from 0 under the new one.
    if (!after.isLvUp) return Fill(before.Subtract.Percent, reached, leave);
    ShowLevel(before);
    const auto goOn = [this, after, reached, leave] {
        if (tweenState != TweenState::BeforeStart) return;  // the player has gone on to something else
        ShowLevel(after);
        after.IsMaxLevel() ? leave() : Fill(0, reached, leave);
    };
    Fill(before.Subtract.Percent, 1, [this, after, goOn] { LevelUpPage::OpenLevel(after.Level, engine::Bound(this, goOn)); });
}

// Brings everything back to the idle look, whatever phase was interrupted: both routines stop, the
// fade is switched off and the panel is opaque again. ShowGain uses it to start afresh,
// OnProfileUpdateDone to finish.
void ProfileBlock::Rest() {
    engine::Stop(filling);
    engine::Stop(hiding);
    tweenAlpha->SetEnabled(false);
    tweenState = TweenState::Finish;
    panel->alpha = 1;
    t_bgLevelUp->SetActive(false);
    ui_imgExpProgressLevelUp->GetNode()->SetActive(false);
}

void ProfileBlock::Fill(float before, float target, Action then) {
    engine::Stop(filling);
    // A Hiding left over from an earlier gain would otherwise fade the block out in the middle of
    // this filling.
    engine::Stop(hiding);
    filling = Run(Filling(before, target, std::move(then)));
}
engine::Routine ProfileBlock::Filling(float before, float target, Action then) {
    ui_imgExpProgress->SetValue(before);
    ui_imgExpProgressLevelUp->GetNode()->SetActive(true);
    ui_imgExpProgressLevelUp->SetValue(0);
    Sound::Play(Sound::Playlist().sfx_reward_exp_update_pilot);
    co_await engine::RealSeconds(0.2);
    Sound::Play(Sound::Playlist().sfx_reward_exp_update_real);
    // The second slider jumps to the target at once, and the main one catches up in the loop
    // below. At a speed of 1, going from 0.4 to 1 takes one second and passes 0.7 halfway.
    ui_imgExpProgressLevelUp->SetValue(target);
    for (float t = 0; t < 1;) {
        t = std::min(t + engine::RealStep() * speedExpUpdate, 1.f);
        ui_imgExpProgress->SetValue(engine::Mix(before, target, t));
        co_await engine::NextFrame();
    }
    ui_imgExpProgressLevelUp->GetNode()->SetActive(false);
    then();
}

engine::Routine ProfileBlock::Hiding() {
    co_await engine::RealSeconds(waittingTimeDisplay);
    // During the wait the state was still BeforeStart. It has to change before the fade, since
    // OnProfileUpdateDone ignores a fade that ends in BeforeStart.
    tweenState = TweenState::Tweening;
    tweenAlpha->onFinished.Set([this] { OnProfileUpdateDone(); });
    AwakeREUItween::ReTween(*tweenAlpha, true);
    tweenAlpha->SetEnabled(true);
}
void ProfileBlock::OnProfileUpdateDone() {
    // A new gain has begun in the meantime, and the end of an older fade must not reset it.
    if (tweenState == TweenState::BeforeStart) return;
    Rest();
    // Rest has set Finish, so Show now acts on the visibility that was last asked for.
    Show(isShown);
}

// ---- buttons

void ProfileBlock::OpenProfile() {
    const auto open = [] { return PlayerProfilePage::Open(Owner::User); };
    // Only in the main menu is there a menu to leave; elsewhere the page opens directly. The cast
    // to void gives both branches the same type.
    Manager::gameState == Manager::GameState::mainmenu ? MainMenuPage::LeaveMenu(open) : void(open());
}
void ProfileBlock::OpenLevelReward() {
    MainMenuPage::LeaveMenu([] { return LevelRewardPage::OpenPage(); });
}
