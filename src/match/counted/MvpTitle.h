// The title that sums up how somebody played. That of the player who sits here follows from what this client has counted;
// those of bots are drawn, by the host.
//
//     MvpTitle::GetMvp(*PlayingData::player)->ID;      // "mvp_hunter"
#pragma once
#include "gamedata/store/MatchLooks.h"

class PlayingData;

namespace MvpTitle {

using MvpData = MatchLooks::MvpData;

const MvpData* GetMvp(std::string_view id);  // none when there is none
const MvpData* GetMvp(MvpData::MvpType);
const MvpData* GetMvp(const PlayingData&);

// At the end of a match, into the room.
void WriteTitles();

}  // namespace MvpTitle
