/*
 * Animates a gain on the bar of a level or rank. Init sets both bars to the old share and hides
 * the number and the effect; RunExpUpdate then moves them with Fill, one stretch after the other.
 * isLevelReached lets other code follow the progress through isAtLevel.
 */
#include "screens/hud/end/SummaryBar.h"

#include "engine/Time.h"
#include "engine/widgets/Table.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"

namespace {

constexpr float timeOfStep = 0.5f, pauseOfBar = 0.1f;

}  // namespace

void SummaryBar::Init(const Gain& g) {
    gain = g;
    isLevelReached = false;
    ui_ExpBar->SetValue(gain.CurrentExp);
    ui_imgExpPilot->SetValue(gain.CurrentExp);
    lbrun_ExpBonus->GetNode()->SetActive(false);
    t_lvupEffect->SetActive(false);
}

engine::Routine SummaryBar::Fill(engine::Ref<engine::Slider> bar, float from, float to) {
    for (float time = 0; time < timeOfStep;) {
        co_await engine::NextFrame();
        time += engine::GameStep();
        // After 0.2 of the 0.5 seconds a bar from 0.6 to 0.75 stands at 0.66. The cap at 1 keeps a
        // long last frame from overshooting.
        bar->SetValue(engine::Mix(from, to, std::min(time / timeOfStep, 1.f)));
    }
}

// Points that were lost move neither bar nor number.
engine::Routine SummaryBar::RunExpUpdate() {
    if (gain.Exp < 1) {
        if (gain.Exp < 0) {
            co_await engine::Seconds(timeOfStep / 2);
            Sound::Play(Sound::Playlist().sfx_reward_exp_update_real);
        }
        // Set here too, so that code waiting for isAtLevel goes on when nothing was gained.
        isLevelReached = true;
        co_return;
    }
    // NextExp is a share of the new level, so on reaching one the bars first fill up to 1. Going
    // from 0.9 straight to 0.2 would run backwards.
    const float target = gain.isUp ? 1 : gain.NextExp;
    co_await engine::Seconds(pauseOfBar);
    lbrun_ExpBonus->GetNode()->SetActive(true);
    if (auto* numbers = lbrun_ExpBonus->GetNode()->GetAbove<engine::Table>()) numbers->Mark();  // they make room for it
    lbrun_ExpBonus->Run(0, gain.Exp);
    Sound::Play(Sound::Playlist().sfx_reward_exp_update_pilot);
    co_await Fill(ui_imgExpPilot, gain.CurrentExp, target);
    co_await engine::Seconds(pauseOfBar);
    Sound::Play(Sound::Playlist().sfx_reward_exp_update_real);
    co_await Fill(ui_ExpBar, gain.CurrentExp, target);
    ui_textLv->text = function_string::WithGroups(gain.FinalLevel);
    isLevelReached = true;
    if (!gain.isUp) co_return;
    // Otherwise the pale bar would stay full while the real one starts again from zero.
    ui_imgExpPilot->SetValue(0);
    t_lvupEffect->SetActive(true);
    co_await Fill(ui_ExpBar, 0, gain.NextExp);
}
