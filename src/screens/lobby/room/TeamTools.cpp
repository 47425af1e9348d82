/*
 * Counts the seats of the open waiting room by chosen team, and judges from these counts whether
 * two sides can come about.
 */
#include "screens/lobby/room/TeamTools.h"

#include <algorithm>

#include "gamedata/match/PlayModeData.h"
#include "screens/lobby/room/WaitingRoom.h"

namespace {

std::int32_t max_player_of_team() { return PlayModeData::CurrentPlayModeData()->MaxPlayer / 2; }

}  // namespace

std::int32_t TeamTools::TeamCount(std::int32_t team) {
    if (!WaitingRoom::Instant) return 0;
    // A seat without playing info counts for no team, not even for -1.
    return std::int32_t(std::ranges::count_if(WaitingRoom::Instant->lobbySeat->lobbySeatObjs, [team](const auto& seat) {
        const Playing::PlayingInfo* info = seat->m_playinginfo.get();
        return info && (info->isSetTeam() ? info->userTeam() == team : team == -1);
    }));
}

bool TeamTools::isTeamAvalibel(std::int32_t team) { return TeamCount(team) < max_player_of_team(); }

bool TeamTools::isThisRoomTeamReadyToPlay() {
    const std::int32_t undecided = TeamCount(-1), first = TeamCount(0), second = TeamCount(1);
    // One undecided player is enough, as he can fill either side. With teams of 2, choices of 1
    // and 1 pass, but 2 and 0 don't.
    return undecided > 0 || first + second + undecided > max_player_of_team() || (first > 0 && second > 0);
}

bool TeamTools::isThisRoomPartyContinueReadyToPlay(const WaitingRoom& room) {
    const PlayingCompact::PreparingData& ticket = *room.preparingdata;
    // With 3 expected users and 1 fill bot, 4 seats have to be ready.
    return room.lobbySeat->CountReady() == std::int32_t(ticket.expectusers.size()) + ticket.fillbots;
}
