/*
 * Fills the panel about one mode: its islands as a slideshow, its activities, and what blocks can
 * drop there. Show keeps the mode and its maps and starts the slideshow, in which OnMapsChange
 * draws one island and ChangeMaps waits, moves index on and calls it again. Opening the panel runs
 * Show anew, so the islands begin with the first.
 */
#include "screens/menu/ModeMore.h"

#include "core/NumberText.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/GameActivityData.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "screens/shared/rewards/InfoRewardContent.h"
#include "ui/lists/FillList.h"

void ModeMore::Show(const PlayModeData& shown) {
    mode = &shown;
    maps = shown.MapDisplayDatas();
    index = 0;
    OnMapsChange();

    auto activities = shown.GameActivityDatas();
    std::ranges::stable_sort(activities, std::greater(), &GameActivityData::Percent);
    FillList(*grid_activity, p_activity, activities,
             [](Obj& cell, const GameActivityData* activity) {
                 cell.icon->texture = activity->Icon();
                 InfoRewardContent::ExplainHeld(*cell.GetNode(), activity->Name());
             });

    auto actions = shown.ActionDatas();
    std::erase_if(actions, [](const ActionData* action) { return !action->isDropby(Dropby::block) || action->Percent <= 0; });
    std::ranges::stable_sort(actions, std::greater(), &ActionData::Percent);
    FillList(*grid_action, p_action, actions, [](Obj& cell, const ActionData* action) {
        cell.icon->texture = action->ActionIcon();
        cell.label_count->text = core::NumberText(action->Percent) + '%';
        InfoRewardContent::ExplainHeld(*cell.GetNode(), action->Name());
    });
}

void ModeMore::OnModeMore(bool isOpen) {
    t_content->SetActive(isOpen);
    btn_more->SetActive(!isOpen);
    if (isOpen && mode) Show(*mode);
}

void ModeMore::OnMapsChange() {
    // Ends the wait in progress first, or two of them could run side by side and the islands would
    // change too soon.
    engine::Stop(coromapchange);
    // The remainder wraps index, which grows until the next Show: with 3 maps, index 4 gives
    // maps[1]. The check for empty also keeps it from dividing by zero.
    img_preview->texture = maps.empty() ? nullptr : maps[index % maps.size()]->Image();
    lb_map->text = maps.empty() ? "" : maps[index % maps.size()]->GetDisplayName(mode);
    if (maps.size() > 1) coromapchange = Run(ChangeMaps());
}
engine::Routine ModeMore::ChangeMaps() {
    co_await engine::Seconds(speedpreview);
    ++index;
    OnMapsChange();
}
