// The player in the bar above: face, name, level and medal, gifts that wait, and boosters. It also appears for a gain of experience,
// shows how the level fills, and hides again.
#pragma once
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tweens.h"
#include "engine/widgets/Slider.h"
#include "gamedata/progress/ProgressSystem.h"
#include "screens/shared/bar/BoosterBar.h"

class ProfileBlock : public engine::Behaviour {
public:
    engine::Ref<engine::Panel> panel;
    engine::Ref<engine::TweenAlpha> tweenAlpha;
    engine::Ref<engine::ClipPlayer> anim;
    engine::Ref<engine::Image> ui_imgUser, ui_imgRank;
    engine::Ref<engine::Label> ui_textUserName, ui_textLv;
    engine::Ref<engine::Slider> ui_imgExpProgress, ui_imgExpProgressLevelUp;  // the second one runs ahead
    engine::Ref<engine::Node> t_levelMax, t_bgLevelUp, t_notifProfile, t_progressRewards, t_notifProgressReward;
    engine::Ref<BoosterBar> booster;
    float speedExpUpdate = 1;       // fillings per second
    float waittingTimeDisplay = 2;  // seconds that a gain stays visible

    bool isMenu = false;  // in the menu it also shows gifts and boosters

    void Show(bool isShown);  // after a gain that is being shown
    void Refresh();

    // `expAfter` and `after`: the state after the gain.
    void ShowGain(std::int32_t expAfter, std::int32_t gain, const ProgressSystem::LevelData& after);

    void OpenProfile();
    void OpenLevelReward();
    FIELDS_AFTER(engine::Behaviour, panel, tweenAlpha, anim, ui_imgUser, ui_imgRank, ui_textUserName, ui_textLv, ui_imgExpProgress,
                 ui_imgExpProgressLevelUp, t_levelMax, t_bgLevelUp, t_notifProfile, t_progressRewards, t_notifProgressReward,
                 booster, speedExpUpdate, waittingTimeDisplay);
    CALLS(OpenProfile, OpenLevelReward);

private:
    using Action = std::function<void()>;
    ENUM_IN_CLASS(TweenState, BeforeStart, Tweening, Finish)

    void Rest();
    void ShowLevel(const ProgressSystem::LevelData&);
    void Fill(float before, float target, Action then);
    engine::Routine Filling(float before, float target, Action then);
    engine::Routine Hiding();
    void OnProfileUpdateDone();

    bool isShown = false;
    TweenState tweenState = TweenState::Finish;
    engine::Running filling, hiding;
};
