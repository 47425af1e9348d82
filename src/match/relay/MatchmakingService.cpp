/*
 * Searches for a room to join and prepares the options for opening one. Matchmaking starts a
 * series of rounds whose progress is kept in file-wide variables; each round asks RoomConnect for
 * a random room that fits sqlFilter, and FindNotFoundRoom plans the next one while isRuning is
 * set. StopMatchmaking and OnMatching end the series by clearing that flag. OnCreate settles map
 * and name and publishes the properties of the new room. The filter compares some of these, so
 * both sides have to agree on what C0, C4 and C5 hold.
 */
#include "match/relay/MatchmakingService.h"

#include <algorithm>
#include <array>

#include "engine/Log.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/UniKey.h"
#include "foundation/time/Time.h"
#include "foundation/time/Timmer.h"
#include "gamedata/match/MapDisplayData.h"
#include "gamedata/match/PlayModeData.h"
#include "match/bots/BotSystem.h"
#include "match/relay/RoomConnect.h"
#include "match/view/MatchDoors.h"
#include "wire/RoomValues.h"

namespace {

using LaunchType = LaunchMode::LaunchType;
using PlayingCompact::PreparingData;

constexpr float delay_of_retry = 1, timeToStop = 1.5f;  // seconds
// How far the RankExp of a room may lie from the player's, by round: the search starts narrow and
// widens.
constexpr std::array<std::int32_t, 19> gap_rounds{300,  300,  500,  500,  500,  500,  1000, 1000, 1000, 1000,
                                                  1500, 1500, 2000, 2000, 2500, 2500, 3000, 3000, 4000};
constexpr std::string_view retryTimer = "matchmaking-retry";

// There is one set for the whole program, so a new search takes the place of the one before.
std::int32_t count_of_finding = 0, rounds = 0;
std::function<void()> matching;

LaunchType LaunchOf(const PreparingData& ticket) { return ticket.launchmode ? ticket.launchmode->launchType : LaunchType::NONE; }

// Chooses the map of the new room, and returns the level from which it may be entered.
std::int32_t ChooseMap(PreparingData& ticket) {
    // Trying a hero overrides the mode and map of the ticket and asks for no level.
    if (ticket.joinType == JoinType::tryhero) {
        ticket.modeData = PlayModeData::GetPlayModeData("mode_duel");
        ticket.m_mapDisplay = MapDisplayData::GetMapDisplayData("duel_freestyle");
        return 0;
    }
    if (!ticket.modeData) return 0;
    switch (LaunchOf(ticket)) {
        case LaunchType::COMPETE:
        case LaunchType::PARTY: ticket.m_mapDisplay = ticket.modeData->FindingMap(true, std::int32_t(ticket.user.Lv)); break;
        case LaunchType::CASUAL:
        case LaunchType::PRACTICE: ticket.m_mapDisplay = ticket.modeData->FindingMap(true, -1); break;
        // Without a launch type the map that is already on the ticket stays.
        case LaunchType::NONE: return 0;
    }
    return ticket.modeData->LevelUnlock;
}

online::Changes Properties(const PreparingData& ticket, std::int32_t levelUnlock) {
    const std::string permission(core::NameOf(ticket.permission)), launch(core::NameOf(LaunchOf(ticket)));
    const std::string matchID = ticket.randommatchid.empty() ? Service::String::RandomUniKey(5, true) : ticket.randommatchid;
    online::Changes all{
        {"gamemode", ticket.modeData->ID},
        {"permission", permission},
        {"launchtype", launch},
        {"joinType", core::NameOf(ticket.joinType)},
        {"roomname", ticket.roomname},
        {"randommatchid", matchID},
        {"userid", ticket.user.UserID},
        {"username", ticket.user.NickName},
        {"roommap_name", ticket.m_mapDisplay->ID},
        {PlayingRoom::RoomMap::Data.Name(), PlayingRoom::RoomMap::Described(ticket.m_mapDisplay->ID, 0, 0)},
        {"createdAt", Service::Time::TimeServer::master.UnixTime()},
        {"C0", levelUnlock},
        {PlayingRoom::Info::SearchedPermission.Name(), permission},
        {std::string(wire::relay::matchKind), launch},
        {"C3", std::int32_t(ticket.user.Lv)},
        {"C4", std::int32_t(ticket.user.RankExp)},
        {"C5", ticket.modeData->ID},
    };
    // One name is drawn for each seat, whether or not a bot will sit there. The names so far are
    // passed to the next draw.
    std::vector<std::string> bots;
    for (std::int32_t i = 0; i < ticket.maxSeat(); ++i) {
        bots.push_back(BotSystem::GetNameRandomNotUse(bots));
        all.push_back({"bot_" + std::to_string(i), bots.back()});
    }
    return all;
}

void Round(const MatchmakingService::Ticket& ticket) {
    // The filter gets the count before it is raised, so the first round uses the first gap. The
    // comparison below uses the raised count: with two rounds, the second call passes true.
    const std::string filter = MatchmakingService::sqlFilter(count_of_finding, *ticket);
    engine::LogInfo("Matchmaking : matching [" + std::to_string(++count_of_finding) + ']');
    RoomConnect::JoinRandom(ticket, filter, count_of_finding == rounds);
}

}  // namespace

std::string MatchmakingService::GenRoomName(const PlayingCompact::User& user) {
    using Service::String::TypeWriter;
    const auto draw = [](std::string_view pattern) {  // a letter for A, a digit for 0
        std::string code;
        // A rejected letter is drawn again, so the code still reaches the length of its pattern.
        while (code.size() < pattern.size()) {
            const std::string one = Service::String::RandomString(pattern[code.size()] == 'A' ? TypeWriter::up : TypeWriter::number);
            if (one != "I" && one != "O") code += one;  // they look like digits
        }
        return code;
    };
    switch (GameSetting::setting().RoomNameStyle) {
        case RoomNameStyle::Alphabet: return draw("AAAAAA");
        case RoomNameStyle::Numeric: return draw("000000");
        case RoomNameStyle::OwnerName: return user.NickName;
        default: return draw("AAAA00");
    }
}

std::optional<online::RoomOptions> MatchmakingService::OnCreate(PreparingData& ticket) {
    // Goes first because it may replace the mode and the map, which are checked next.
    const std::int32_t levelUnlock = ChooseMap(ticket);
    const MapDisplayData* map = ticket.mapDisplay();
    engine::LogInfo("new room: " + std::string(core::NameOf(LaunchOf(ticket))) + ", " + std::string(core::NameOf(ticket.joinType)) + ", " +
                    (map ? map->ID : "no map"));
    if (!ticket.modeData || !map) {
        // The second text tells which of the two is missing; the mode is named first if both are.
        // The empty result means that there is nothing to create.
        MatchDoors::Get().roomError("NotFoundGameMode", ticket.modeData ? "createdroom-map" : "createdroom-mode");
        return {};
    }
    // Kept on the ticket because Properties reads the name from there. A name that the ticket
    // brings is used as it is.
    if (ticket.roomname.empty()) ticket.roomname = GenRoomName(ticket.user);
    // Rooms for replays and parties are made invisible, whatever else the ticket says.
    return online::RoomOptions{
        .name = ticket.roomname,
        .maxPlayers = ticket.maxSeat(),
        .isVisible = ticket.permission != RoomPermission::Replay && ticket.joinType != JoinType::party,
        .lobby = ticket.islobbySQL() ? wire::relay::Lobby::customSqlLobby : wire::relay::Lobby::standard,
        .properties = Properties(ticket, levelUnlock),
        .listed = {"gamemode", "permission", "launchtype", "roommap_name", "username", "userid", "inviteparty", "joinType", "C0", "C1",
                   "C2", "C3", "C4", "C5"},
        .guestKeys = PlayingRoom::GuestKeys(),
    };
}

// The rules build on each other: below 1 the filter stays empty, from 1 it asks for a public room
// of the same launch type and mode, and from 2 also for one that the player's level may enter.
// Only COMPETE adds the range of ranks.
std::string MatchmakingService::sqlFilter(std::int32_t round, const PreparingData& ticket) {
    const auto rule = ticket.launchmode ? ticket.launchmode->lobby.FilterSql : LaunchMode::LaunchModeData::Lobby::FilterType::Ignore;
    std::string filter;
    if (std::int32_t(rule) >= 1)
        filter = "C1 = 'Public' AND C2 = '" + std::string(core::NameOf(LaunchOf(ticket))) + "' AND C5 = '" +
                 (ticket.modeData ? ticket.modeData->ID : "") + "'";
    if (std::int32_t(rule) >= 2) {
        filter += " AND C0 <= " + std::to_string(std::int32_t(ticket.user.Lv));
        // Round 0 with a rank of 1200 searches from 900 to 1500. Rounds past the end of the table
        // keep its last gap: round 19 becomes index 18, which is 4000.
        const std::int32_t gap = gap_rounds[std::min(std::size_t(round), gap_rounds.size() - 1)], rank = std::int32_t(ticket.user.RankExp);
        if (LaunchOf(ticket) == LaunchType::COMPETE)
            filter += " AND C4 BETWEEN " + std::to_string(rank - gap) + " AND " + std::to_string(rank + gap);
    }
    engine::LogInfo("Matchmaking Filter SQL : " + filter);
    return filter;
}

void MatchmakingService::Matchmaking(const Ticket& ticket) {
    const bool isQuick = isAlone || GameSetting::setting().isFastAndFurious || LaunchOf(*ticket) != LaunchType::COMPETE;
    isRuning = true;
    count_of_finding = 0;
    // A quick search has two rounds. The long one has 19 + 1 = 20, so the widest gap is tried
    // twice at the end.
    rounds = isQuick ? 2 : std::int32_t(gap_rounds.size()) + 1;
    MatchDoors::Get().onFindingMatch();
    // The lambda holds its own copy of the ticket handle, because later rounds start from a timer,
    // long after this call has returned.
    matching = [ticket] { Round(ticket); };
    matching();
}

void MatchmakingService::FindNotFoundRoom() {
    // A retry that is still waiting is removed first, so that two reports in a row lead to one
    // round.
    Service::Timmer::StopAndDelete(retryTimer);
    // The flag is tested when the retry is planned, and the ID lets StopMatchmaking find the timer
    // and delete it.
    if (isRuning) Service::Timmer::Wait(delay_of_retry, [] { matching(); })->ID = retryTimer;
}

void MatchmakingService::StopMatchmaking() {
    // Cleared before the lobby is left, so that a report of failure caused by leaving plans no new
    // round.
    isRuning = false;
    Service::Timmer::StopAndDelete(retryTimer);
    RoomConnect::ExitLobby({});  // the request under way is called off, too
    Service::Timmer::Wait(timeToStop, [] {
        // The callback is looked up when the time is over, not when the stop is asked for, and may
        // be empty. It is copied before the call, so it stays whole even if running it replaces
        // the stored one.
        if (const auto exit = RoomConnect::OnConnectToMasterFinish) exit();
    });
}

// From now on FindNotFoundRoom plans no further round.
void MatchmakingService::OnMatching() { isRuning = false; }
