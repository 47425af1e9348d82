/*
 * Chooses a title from the store's table and writes its ID into the player's room data.
 * WriteTitles decides whose title this client may write, GetMvp applies the special cases in
 * order, and BestAt compares scores made from the MatchEvent counters.
 */
#include "match/counted/MvpTitle.h"

#include <algorithm>
#include <array>

#include "engine/Random.h"
#include "gamedata/store/Store.h"
#include "match/counted/MatchEvent.h"
#include "match/player/PlayingData.h"
#include "match/room/PlayingRoom.h"

namespace MvpTitle {
namespace {

using Type = MvpData::MvpType;

// The result points into the store's own list, so callers must not own or free it.
template <auto Field, class Value> const MvpData* Find(const Value& value) {
    const auto& titles = Store::Game().MvpDatas;
    const auto found = std::ranges::find(titles, value, Field);
    return found == titles.end() ? nullptr : &*found;
}

// The earlier one wins when two score the same.
Type BestAt() {
    // Counters that were never raised read as 0, so a player who did nothing scores 2000 for Deep
    // and 0 elsewhere. With 5 target shots and 4 hits, HawkEye gets 1200 - 250 = 950.
    const auto count = [](std::string_view name) { return MatchEvent::Get(name); };
    struct Score {
        Type type;
        double points;
    };
    const std::array scores{
        Score{Type::Hunter, 400 * count("kill") + 100 * count("hit")},
        Score{Type::Activist, 65 * count("rampagecount")},
        Score{Type::Deep, 2000 - (200 * count("unhide") + 100 * count("gothit"))},
        Score{Type::Arsenal, 100 * count("useaction") + 350 * count("useability")},
        Score{Type::HawkEye, 300 * count("hitshottarget") - 250 * (count("shottarget") - count("hitshottarget"))},
    };
    return std::ranges::max_element(scores, {}, &Score::points)->type;
}

}  // namespace

const MvpData* GetMvp(std::string_view id) { return Find<&MvpData::ID>(id); }
const MvpData* GetMvp(Type type) { return Find<&MvpData::Type>(type); }

const MvpData* GetMvp(const PlayingData& player) {
    const auto& titles = Store::Game().MvpDatas;
    if (titles.empty() || !player.stateData) return nullptr;
    const PlayingState& state = *player.stateData;
    const std::int32_t flags = state.WinnerPoint.CountPoint();
    // Without isHave, a missing entry would read as 0 and match the player in seat 0.
    const bool isFirstOut = MatchEvent::isHave("seatfristdead") && std::int32_t(MatchEvent::Get("seatfristdead")) == player.userSeat();
    // This title is taken by position, so the order of the table matters: its first row belongs to
    // the player who was out first with no flags and no hits.
    if (isFirstOut && flags == 0 && state.MakeHitCount.Int() == 0) return &titles.front();
    if (state.HasFlagsToWin()) return GetMvp(Type::PerfectWin);
    constexpr std::array ofBots{Type::Activist, Type::Arsenal, Type::Deep, Type::HawkEye, Type::Hunter};
    // The index stays in range only because RandomWhole leaves out its upper bound.
    return GetMvp(player.isBot() ? ofBots[std::size_t(engine::RandomWhole(0, std::int32_t(ofBots.size())))] : BestAt());
}

void WriteTitles() {
    const bool isOver = PlayingRoom::RoomState() == RoomPlayingState::GameOver;
    for (PlayingData* player : PlayingData::Ready()) {
        const bool isJudged = isOver || player->localdata.isDead;
        // Each client writes its own player. Bots are written by the host alone, and only once the
        // game is over.
        if (!player->isSelf() && !(player->isBot() && isOver && PlayingSetting::IsHost())) continue;
        if (const MvpData* title = isJudged ? GetMvp(*player) : GetMvp(Type::Noob)) player->playingInfo().Update({.mvp = title->ID});
    }
}

}  // namespace MvpTitle
