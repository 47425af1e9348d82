/*
 * Shows the objectives of a lesson and their state. The list outlives a step: objective_display
 * stores all keys and forgets what was completed, while later steps name just one of them. So that
 * step has to come first, or there are no rows to show.
 */
#include "tutorial/TutorialObjective.h"

#include <algorithm>

#include "foundation/sound/Sound.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/language/Phrases.h"
#include "gamedata/progress/TutorialData.h"
#include "ui/lists/FillList.h"

void TutorialObjectiveObj::Init(std::int32_t number, const std::string& key, bool isActive, bool isCompleted) {
    lb_header->text =
        Phrases::About(LanguageTools::LoadName("tt_obj") + ' ' + std::to_string(number), LanguageTools::LoadName("tt_obj_" + key));
    // The active state wins if an objective is completed as well; those still to come are faint.
    lb_header->color = isActive      ? engine::Color{0.165f, 0.129f, 0.314f, 1}
                       : isCompleted ? engine::Color{0.596f, 0.933f, 0.49f, 1}
                                     : engine::Color{1, 1, 1, 0.6f};
    img_bar->GetNode()->SetActive(isActive);
    t_completed->SetActive(isCompleted);
}

void TutorialObjective::Open(const TutorialData& step) {
    const std::vector<std::string> named = step.Objectives();
    if (step.FixSequence == TutorialFixSequence::objective_display) {
        keys = named;
        completed.clear();
        lb_header->text = step.Name();
    }
    // Only the first key named by the step counts as the current one.
    const std::string present = named.empty() ? std::string() : named.front();
    const bool isCompleted = step.FixSequence == TutorialFixSequence::objective_complete;
    // Each objective should be completed once, because the sound below compares the sizes: with
    // three keys, the third completion plays the one for all.
    if (isCompleted) completed.push_back(present);
    t_btn_next->SetActive(!isCompleted);
    GetNode()->SetActive(true);
    FillList(*grid_Objectives, p_objectiveObj, keys, [&](TutorialObjectiveObj& row, const std::string& key) {
        // The number is the key's place in the list, counted from 1, so keys must differ to get
        // numbers of their own.
        const std::int32_t number = std::int32_t(std::ranges::find(keys, key) - keys.begin()) + 1;
        row.Init(number, key, !isCompleted && key == present, std::ranges::count(completed, key) > 0);
    });
    const auto& sounds = Sound::Playlist();
    const bool isNew = step.FixSequence == TutorialFixSequence::objective_display;
    Sound::Play(isNew                                ? sounds.sfx_tutorial_objective_open
                : !isCompleted                       ? sounds.sfx_tutorial_objective_active
                : completed.size() == keys.size() ? sounds.sfx_tutorial_objective_completeall
                                                  : sounds.sfx_tutorial_objective_complete);
}
