/*
 * Takes a party from its own room, through the search for opponents, into a common room. Enter
 * joins or creates the party and hooks the handle to the room's events; Search runs until a
 * result, a timeout or a change in the party. The result travels as a broadcast to OnContinue,
 * which rewrites the ticket and has the room reopened; Continue then waits there for players and
 * seats, and starts the arena. One handle serves successive rooms: corotine holds the current
 * step, while isMatchFinding and isContinuing decide which late calls are ignored.
 */
#include "screens/lobby/party/NakamaMatchMakingHandle.h"

#include <algorithm>
#include <set>

#include "engine/Log.h"
#include "engine/Time.h"
#include "foundation/sound/Sound.h"
#include "foundation/text/CommaList.h"
#include "foundation/text/UniKey.h"
#include "gamedata/GameConfigData.h"
#include "match/event/Broadcast.h"
#include "match/player/PlayingCompact.h"
#include "match/relay/MatchmakingService.h"
#include "match/relay/RoomConnect.h"
#include "player/server/NakamaService.h"
#include "screens/flow/GameUtility.h"
#include "screens/lobby/room/TeamTools.h"
#include "screens/lobby/room/WaitingRoom.h"

namespace {

// Enter registers under this name and OnMatchedCallback calls it, so both must use the same one.
constexpr const char* found = "onmatchedcallback";
// longestMove limits the whole move into the common room, longestWait the time without a new
// arrival, and look is the pause between two checks.
constexpr float longestMove = 60, longestWait = 10, look = 0.5f, aloneSearch = 3;  // seconds

std::vector<std::string> IDs(const NakamaUtility::Users& users) {
    std::vector<std::string> ids;
    for (const auto& user : NakamaUtility::GetUserHandle(users)) ids.push_back(user.userId);
    return ids;
}

}  // namespace

NakamaMatchMakingHandle& NakamaMatchMakingHandle::Get() {
    static NakamaMatchMakingHandle one;
    return one;
}
NakamaService* NakamaMatchMakingHandle::service() { return NakamaService::Instance(); }

void NakamaMatchMakingHandle::OnEnterLobby(WaitingRoom& room) {
    if (!service() || !service()->IsLogined()) return;
    // A step left over from the former room would go on working with the new m_waittingRoom, so it
    // is stopped before the pointer changes.
    engine::Stop(corotine);
    m_waittingRoom = &room;
    isMatchFinding = isContinuing = false;
    corotine = room.Run(room.IsRush() ? Continue() : Enter());
}

// ---- the party's own room

engine::Routine NakamaMatchMakingHandle::Enter() {
    service()->OnLeaveParty();
    co_await engine::Seconds(look);
    WaitingRoom& room = *m_waittingRoom;
    if (!room.IsParty()) co_return;
    room.roomEvent = {.OnMatchMaking = [this] { OnMatchmaking(); },
                      .OnStopMatchMaking = [this] { StopMatchmaking(); },
                      .IsReadyToFinding = [this] { return IsReady(); },
                      .OnCloseLobby = [this] { OnExit(); }};
    EventRenderManager::Broadcast::Add(found, &room, [this](const Service::Formula& result) { OnContinue(result); });
    // A player who arrives before the party exists waits for it; if the host leaves first, the next host creates it.
    // After an outage, the socket may come back later than the relay.
    while (!service()->IsSocketOpen() || (PlayingRoom::Info::PartyID.Text().empty() && !WaitingRoom::IsHost()))
        co_await engine::Seconds(look);
    // After the wait, an empty ID is possible only for the host, so just one side of this choice
    // creates a party.
    PlayingRoom::Info::PartyID.Text().empty() ? CreateParty() : JoinParty();
}

// The number of places doesn't include the creator.
void NakamaMatchMakingHandle::CreateParty() {
    // With 4 seats, 3 places are asked for. The answer comes later, when the room may be gone, so
    // the lambda checks it before writing to it.
    service()->OnCreateParty(m_waittingRoom->preparingdata->maxSeat() - 1, [room = m_waittingRoom](const std::string& id) {
        if (!room || !room->IsHere()) return;
        room->preparingdata->IsInvite = true;
        room->preparingdata->partyID = id;
        PlayingRoom::Info::PartyID.Set(id);
    });
}
void NakamaMatchMakingHandle::JoinParty() {
    m_waittingRoom->preparingdata->IsInvite = true;
    service()->OnJoinParty(m_waittingRoom->preparingdata->partyID = PlayingRoom::Info::PartyID.Text(), {});
}

bool NakamaMatchMakingHandle::IsReady() const {
    // Holds once the party has as many users as there are active seats: with 3 seats taken and 2
    // users known to the party service, the search has to wait.
    return std::int32_t(service()->UserPartys.size()) == m_waittingRoom->lobbySeat->SeatActiveCount();
}

// ---- the search

void NakamaMatchMakingHandle::OnMatchmaking() {
    if (isMatchFinding) return;  // this search may already have found others
    m_waittingRoom->lobbySeat->LockAndPlay();
    engine::Stop(corotine);
    corotine = m_waittingRoom->Run(Search());
}

engine::Routine NakamaMatchMakingHandle::Search() {
    const std::int32_t most = m_waittingRoom->preparingdata->maxPlayer();
    const std::vector<std::string> members = IDs(service()->UserPartys);
    service()->ConnectedOpponents.clear();
    // Set before the search begins, so that an early result finds its receiver.
    service()->OnMatchmakerCabllback([this](bool ismatch) { OnMatchedCallback(ismatch); });
    isMatchFinding = true;
    service()->OnPartyMatchmaker("*", 2, most);
    const float longest = MatchmakingService::isAlone ? aloneSearch : GameConfigData::timimg.timeout_partyfinding;
    for (double left = longest; isMatchFinding && left > 0; left -= engine::GameStep()) {
        // The lists are compared in order, so the same members in another order also count as a
        // change and end the search.
        if (IDs(service()->UserPartys) != members) {  // somebody came or left
            StopMatchmaking();
            m_waittingRoom->start.ClearNotPlayerReady();
            co_return;
        }
        co_await engine::FrameEnd();
    }
    if (!isMatchFinding) co_return;
    service()->OnStopPartyMatchmaker();
    // Running out of time counts as a result without a match. isMatchFinding must still be true
    // here, or OnMatchedCallback would drop it and the party would not move on.
    OnMatchedCallback(false);
}

void NakamaMatchMakingHandle::StopMatchmaking() {
    // Once the move has begun, cancelling the search has no effect; OnExit has no such check and
    // ends things in either state.
    if (isContinuing) return;
    if (std::exchange(isMatchFinding, false)) service()->OnStopPartyMatchmaker();
    service()->OnMatchmakerCabllback({});
    engine::Stop(corotine);
}

void NakamaMatchMakingHandle::OnExit() {
    engine::Stop(corotine);
    if (std::exchange(isMatchFinding, false)) service()->OnStopPartyMatchmaker();
    service()->OnMatchmakerCabllback({});
    service()->OnLeaveParty();
    service()->ClearMatching();
}

// The first result ends the search.
void NakamaMatchMakingHandle::OnMatchedCallback(bool ismatch) {
    // The exchange lets the first result through and clears the flag, so a second one stops here.
    if (!std::exchange(isMatchFinding, false) || isContinuing) return;
    EventRenderManager::Broadcast::Call(found, DescribeResult(ismatch));
}

Service::Formula NakamaMatchMakingHandle::DescribeResult(bool ismatch) const {
    const std::vector<std::string> party = IDs(service()->UserPartys);
    // With a match, these are the matched users; without one, the party's own members, or just
    // this user if the party list is empty.
    const std::vector<std::string> expected = ismatch ? IDs(service()->ConnectedOpponents)
                                              : party.empty() ? std::vector{service()->UserID()}
                                                              : party;
    const std::string place = ismatch ? service()->matchID : service()->party ? service()->party->id : service()->UserID();
    std::string users;
    for (const std::string& id : expected) users += (users.empty() ? "" : ",") + id;
    Service::Formula result("ismatch", ismatch);
    // Two or more expected players with the place "m1" give "party|m1"; a single player gets the
    // bare place.
    result.AddFormula("roomname", (expected.size() > 1 ? "party|" : "") + place);
    result.AddFormula("randommatchid", Service::String::RandomUniKey(5, true));
    result.AddFormula("expectusers", users);
    result.AddFormula("userTeam", -1);
    // Different for each party: the place of its first member among all.
    const auto first = party.size() < 2 ? expected.end() : std::ranges::find(expected, party.front());
    // If a, b, c, d are expected and the party is c, d, its first member is at index 2 and the
    // token is 3. A player without a party gets -1.
    result.AddFormula("partyToken", first == expected.end() ? -1 : std::int32_t(first - expected.begin()) + 1);
    return result;
}

// ---- on into the common room

void NakamaMatchMakingHandle::OnContinue(const Service::Formula& result) {
    const std::vector<std::string> expected = Service::String::CommarStringToList(result["expectusers"].Text);
    PlayingCompact::PreparingData& ticket = *m_waittingRoom->preparingdata;
    // A result is followed only if it names this user and fits the mode, which also keeps fillbots
    // below from turning negative.
    const bool isOurs = std::ranges::count(expected, service()->UserID()) > 0 && std::int32_t(expected.size()) <= ticket.maxPlayer();
    if (isContinuing || !isOurs || result["roomname"].Text.empty()) return;
    // Set before anything else, so that a repeated broadcast or a StopMatchmaking during the move
    // is ignored.
    isContinuing = true;
    isMatchFinding = false;
    Sound::Play(Sound::Playlist().sfx_room_letgo_onAllReady);
    engine::Stop(corotine);
    ticket.roomname = result["roomname"].Text;
    ticket.randommatchid = result["randommatchid"].Text;
    ticket.userTeam = result["userTeam"].ValueInt();
    ticket.partyToken = result["partyToken"].ValueInt();
    ticket.joinType = JoinType::created;
    ticket.launchmode = LaunchMode::Find(LaunchMode::LaunchType::COMPETE);
    ticket.expectusers = expected;
    ticket.permission = RoomPermission::Replay;
    // With room for 4 and 3 players expected, 1 bot is left to fill in.
    ticket.fillbots = ticket.maxPlayer() - std::int32_t(expected.size());
    ticket.IsRecontinue = true;
    // Ends the matchmaking if the move takes longer than longestMove; Continue takes this timer
    // back just before the arena starts.
    GameUtility::SetTimeOut(m_waittingRoom->GetNode(), "partycontinue", true, longestMove, [this] { OnExit(); });
    m_waittingRoom->ReContinueRoom();
}

// Every client goes by the state of the room: who is here, and which seats the host has dealt. The host replaces players who have
// left again, or don't come in time, with bots.
engine::Routine NakamaMatchMakingHandle::Continue() {
    WaitingRoom& room = *m_waittingRoom;
    room.roomEvent.OnCloseLobby = [this] { OnExit(); };
    // More than a question: it also updates the seats, so each call works with the players present
    // at that moment.
    const auto isComplete = [&room] {
        if (!room.IsReady() || !WaitingRoom::IsNetworkAvalible()) return false;
        room.lobbySeat->UpdateSeat();
        return TeamTools::isThisRoomPartyContinueReadyToPlay(room);
    };
    // Keeps users who have left again, so someone who came and went still counts as arrived and
    // the host can fill the empty seat.
    std::set<std::string> came;
    do {
        // Each newcomer sets the wait back to 10 seconds. If the last one arrives after 8 seconds,
        // bots may fill up at 18 at the earliest, unless all expected players have come before.
        for (float left = longestWait; !isComplete(); left -= look) {
            for (const auto& person : RoomConnect::players())
                if (came.insert(person->userId).second) left = longestWait;
            const bool isNobodyToCome = left <= 0 || came.size() >= room.preparingdata->expectusers.size();
            // Only the host adds bots, since seats dealt by several clients would clash, and it
            // holds back while a player is still silent.
            if (isNobodyToCome && room.IsReady() && RoomConnect::isHost() && !room.start.IsAnybodySilent()) room.bots.FillUp();
            co_await engine::Seconds(look);
        }
        room.start.Already();
        while (isComplete() && !room.lobbySeat->IsUserSeatAllPlayerReadyToPlay()) co_await engine::Seconds(look);
        co_await engine::Seconds(1);  // by then latecomers are known, and take the seats of bots
    } while (!isComplete() || !room.lobbySeat->IsUserSeatAllPlayerReadyToPlay());
    GameUtility::SetTimeOut(nullptr, "partycontinue", false);
    room.start.StartArena();
    OnExit();
}
