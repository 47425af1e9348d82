#include "match/player/TeamDeal.h"

#include <algorithm>

#include "engine/Random.h"
#include "match/player/PlayingCompact.h"
#include "match/player/PlayingData.h"

namespace {

// Parties in the order of their first seats: the first is team 0, the second team 1. Players in none, or in a later one, are drawn.
void KeepParties() {
    std::vector<std::int32_t> parties;
    for (const PlayingData* player : PlayingData::Ready()) {
        const std::int32_t token = player->playingInfo().partyToken();
        if (token <= 0) continue;
        if (!std::ranges::count(parties, token)) parties.push_back(token);
        player->playingInfo().UpdateTeam(std::int32_t(std::ranges::find(parties, token) - parties.begin()));
    }
}

// Two players may have taken the last place of a team at the same moment: the one in the last seat changes sides.
void Even() {
    const std::int32_t most = (TeamTools::PlayerCount() + 1) / 2;
    for (const std::int32_t team : {0, 1}) {
        std::vector<PlayingData*> members = PlayingData::Ready();
        std::erase_if(members, [&](const PlayingData* p) { return !p->playingInfo().isSetTeamDone() || p->userTeam() != team; });
        for (std::int32_t i = std::int32_t(members.size()); i > most; --i) members[std::size_t(i - 1)]->playingInfo().UpdateTeam(1 - team);
    }
}

}  // namespace

std::int32_t TeamTools::PlayerCount() { return std::int32_t(PlayingData::Ready().size()); }

std::vector<std::int32_t> TeamTools::TeamOfRemaining() {
    std::vector<std::int32_t> places;
    for (std::int32_t i = 0; i < PlayerCount(); ++i) places.push_back(i % 2);
    for (const PlayingData* player : PlayingData::Ready()) {
        if (!player->playingInfo().isSetTeam()) continue;
        const auto taken = std::ranges::find(places, player->userTeam());
        if (taken != places.end()) places.erase(taken);
    }
    return places;
}

void TeamTools::RandomTeam(Playing::PlayingInfo& info) {
    if (const auto places = TeamOfRemaining(); !places.empty()) info.UpdateTeam(engine::AnyOf(places));
}

void TeamTools::SimpleTeamSetup() {
    if (!PlayingSetting::IsHost()) return;
    if (PlayingCompact::CurrentPreparingData && PlayingCompact::CurrentPreparingData->IsRecontinue) KeepParties();
    Even();
    for (const PlayingData* player : PlayingData::Ready())
        if (player->playingInfo().isCanSetupTeam()) RandomTeam(player->playingInfo());
}
