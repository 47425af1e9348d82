// The title that sums up how somebody played. The local player's follows from what this client has counted; the host draws
// those of bots at random.
//
//     MvpTitle::GetMvp(*PlayingData::player)->ID;      // "mvp_hunter"
#pragma once
#include "gamedata/store/MatchLooks.h"

class PlayingData;

namespace MvpTitle {

using MvpData = MatchLooks::MvpData;

const MvpData* GetMvp(std::string_view id);  // null for an unknown id
const MvpData* GetMvp(MvpData::MvpType);
const MvpData* GetMvp(const PlayingData&);

// At the end of a match, into the room.
void WriteTitles();

}  // namespace MvpTitle
