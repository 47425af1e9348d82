/*
 * Fills a player's card once in Init, then in each Step asks that player's MapStatus how far the
 * board is, turns the answer into a target share and moves the bar towards it.
 */
#include "screens/frontend/LoadingPlayerObj.h"

#include "engine/Time.h"
#include "foundation/settings/GameSetting.h"
#include "screens/frontend/LoadingPlayerPage.h"

void LoadingPlayerObj::Init(const Player& playing, LoadingPlayerPage& master) {
    m_playing = playing;
    m_master = &master;
    ui_txtName->text = playing.userName;
    ui_imgIcon->texture = playing.avatar;
    ui_imgIconRank->texture = playing.rankIcon;
    const auto& seats = GameSetting::setting().ColorSeats;
    // A negative team turns into a huge unsigned number, so this one check covers both ends.
    if (const auto team = std::size_t(playing.userTeam); team < seats.size())
        ui_imgLoading->GetNode()->Get<engine::Widget>()->color = seats[team];
}

float LoadingPlayerObj::percents(MapBuildingStatus status) {
    switch (status) {
        case MapBuildingStatus::block_generate: return 0.1f;
        case MapBuildingStatus::block_finish: return 0.3f;
        case MapBuildingStatus::env_generate: return 0.8f;
        case MapBuildingStatus::env_finish:
        case MapBuildingStatus::finish: return 1;
        default: return 0;
    }
}

void LoadingPlayerObj::Step() {
    if (m_playing.MapStatus) {
        const MapBuildingStatus status = m_playing.MapStatus();
        GetNode()->name = core::NameOf(status);  // shows in the scene tree what a player waits for
        max_percent_load = percents(status);
    }
    // The bar grows by the step time whatever the gap, so when the target jumps from 0.3 to 0.8 it
    // still fills gradually, and it never runs backwards.
    if (max_percent_load > current_percent) current_percent += engine::GameStep();
    ui_imgLoading->SetValue(current_percent);
    if (current_percent >= 1 && m_master) ui_imgBg->color = m_master->colorfinish;
}
