// Deals the teams of a match on its host: players who chose one keep it, parties stay together, all others are drawn,
// so that both teams are equally large.
#pragma once
#include <cstdint>
#include <vector>

namespace Playing {
class PlayingInfo;
}

namespace TeamTools {

void SimpleTeamSetup();

// Its steps.
std::int32_t PlayerCount();                // with a record of this match
std::vector<std::int32_t> TeamOfRemaining();  // the places that are free: 0 or 1 for each
void RandomTeam(Playing::PlayingInfo&);    // into one of them

}  // namespace TeamTools
