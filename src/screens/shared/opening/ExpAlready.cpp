/*
 * Fills a bar and runs a number up to the hero's experience in the current level. Show works out
 * the goal and resets the time, and Step then moves the bar until `speed` seconds are over.
 */
#include "screens/shared/opening/ExpAlready.h"

#include "engine/Time.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/function_string.h"
#include "gamedata/SignedInPlayer.h"
#include "gamedata/progress/ProgressSystem.h"

void ExpAlready::Show(const Character::CharacterData& hero) {
    const SignedInPlayer& player = SignedInPlayer::Get();
    GetNode()->SetActive(player.HasCharacter(hero.ID));
    if (!GetNode()->IsActiveSelf()) return;
    const auto level = ProgressSystem::LevelData::GetLvData(player.CharacterExp(hero.ID), ProgressSystem::ProgressType::character);
    const auto [has, needed] = ProgressSystem::CharacterLevelHandle(level, nullptr, nullptr, nullptr, nullptr);
    // 30 of 120 gives 0.25. Where nothing more is needed the bar counts as full, which also avoids
    // dividing by zero.
    reached = needed > 0 ? std::min(float(has) / float(needed), 1.f) : 1;
    time = 0;
    t_exp_lvup->SetActive(false);
    img_exp_bar->SetValue(0);
    lb_exp_point->textEnd = "/" + function_string::WithGroups(needed);
    lb_exp_point->Run(0, has);
    Sound::CreatedAudio(Sound::Playlist().sfx_runingPoints, speed, true, GetNode());
}

void ExpAlready::Step() {
    if (time >= speed) return;
    // Capped so that the last step lands exactly on `reached`, and the level-up sign appears only
    // then.
    time = std::min(time + engine::RealStep(), speed);
    img_exp_bar->SetValue(reached * time / speed);
    t_exp_lvup->SetActive(time >= speed && reached >= 1);
}
