// The second view after a match: a card for everybody who played it.
#pragma once
#include "engine/widgets/Grid.h"
#include "gamedata/match/LaunchMode.h"
#include "screens/hud/end/SummaryPlayerAvatarObj.h"

class SummaryAllplayer : public engine::Behaviour {
public:
    engine::Ref<SummaryPlayerAvatarObj> p_playerAvartar;
    engine::Ref<engine::Grid> grid_players;
    engine::Ref<engine::Label> ui_matching, ui_timing;  // how it was played, and how long
    float time_wait_startseat = 0.15f, time_seat_speed_self = 0.25f, time_seat_speed_other = 0.15f;

    std::vector<engine::Ref<SummaryPlayerAvatarObj>> avatarObjs;

    void Init(const LaunchMode::LaunchModeData*, std::int32_t winnerTeam);
    engine::Routine StateAllplayer();  // one after the other, the player's own first

    FIELDS_AFTER(engine::Behaviour, p_playerAvartar, grid_players, ui_matching, ui_timing, time_wait_startseat, time_seat_speed_self,
                 time_seat_speed_other);

private:
    void GenPlayer(PlayingData&);
    std::int32_t winnerTeam = -1;
};
