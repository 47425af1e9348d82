/*
 * Keeps a session for each player apart from the socket that carries it, so that a broken
 * connection loses neither party nor rooms. Calls come in through Received and Answer, which looks
 * them up in a table filled at construction and passes them to parties or chats. Events go out
 * through Tell, which numbers and stores them before sending, and Opened uses those numbers to
 * send what was missed. sessions and byUser change together in Opened and Forget, and the other
 * methods rely on that.
 */
#include "services/game/realtime/Realtime.h"

#include <algorithm>
#include <charconv>

#include "services/Log.h"
#include "services/Request.h"
#include "services/game/ReadCall.h"

namespace services::game {

namespace {

constexpr std::chrono::seconds memberStays{10};
// Both limits are per session; beyond either, the oldest events are dropped first.
constexpr std::size_t maxRecent = 100, maxRecentBytes = 256 << 10;

}  // namespace

// The functions given to parties and chats hold this, so the object has to stay at its address.
Realtime::Realtime(Office& office, Log& log)
    : office(office),
      log(log),
      parties([this](const std::string& sessionId, std::string_view event, std::string data) { Tell(sessionId, event, std::move(data)); }),
      chats([this](const std::string& sessionId, std::string_view event, std::string data) { Tell(sessionId, event, std::move(data)); }) {
    AddCalls();
}

template <class In, class Function> void Realtime::Add(std::string name, Function function) {
    // Wraps a typed function so that all calls fit one table. A function that returns nothing
    // cannot refuse, so its call reports success with an empty string.
    calls[name] = [name, function](const wire::game::Presence& caller, std::string_view data) -> std::string {
        const In in = ReadCall<In>(data, name);
        if constexpr (std::is_void_v<std::invoke_result_t<Function, const wire::game::Presence&, const In&>>) {
            function(caller, in);
            return {};
        } else {
            return function(caller, in);
        }
    };
}

void Realtime::AddCalls() {
    using Who = const wire::game::Presence&;
    Add<wire::game::PartyCreate>("partyCreate", [this](Who who, const auto& in) { return parties.Create(who, in); });
    Add<wire::game::PartyJoin>("partyJoin", [this](Who who, const auto& in) { return parties.Join(who, in); });
    Add<wire::game::PartyAccept>("partyAccept", [this](Who who, const auto& in) { return parties.Accept(who.sessionId, in); });
    Add<wire::game::PartySend>("partySend", [this](Who who, const auto& in) { return parties.Send(who, in); });
    Add<core::Json>("partyLeave", [this](Who who, const auto&) { parties.Leave(who.sessionId); });
    Add<wire::game::MatchmakerEnter>("matchmakerEnter", [this](Who who, const auto& in) {
        return parties.EnterMatchmaker(who, in, office.clock.SteadyNow());
    });
    Add<core::Json>("matchmakerLeave", [this](Who who, const auto&) { parties.LeaveMatchmaker(who.sessionId); });
    Add<wire::game::ChatJoin>("chatJoin", [this](Who who, const auto& in) { return chats.Join(who, in.room); });
    Add<wire::game::ChatLeave>("chatLeave", [this](Who who, const auto& in) { chats.Leave(who.sessionId, in.room); });
    Add<wire::game::ChatSend>("chatSend", [this](Who who, const auto& in) { return chats.Send(who, in, office.clock.Now()); });
    Add<wire::game::Status>("status", [this](Who who, const auto& in) { sessions.at(who.sessionId).status = in.text; });
}

std::string Realtime::Refusal(const Caller&) { return isFull ? "full" : ""; }

void Realtime::Opened(Socket& socket) {
    std::int64_t heard = 0;
    const std::string_view last = FromQuery(socket.query, "last");
    // If last is not a number, heard stays 0 and all the events still kept are sent.
    std::from_chars(last.data(), last.data() + last.size(), heard);
    if (last.empty()) End(socket.caller.sessionId);  // a game that was started anew knows nothing of its old party

    const Caller& caller = socket.caller;
    const auto [entry, isNew] = sessions.try_emplace(caller.sessionId);
    Session& session = entry->second;
    // A session has one socket. Closed ignores the replaced one, because session.socket no longer
    // points to it.
    if (session.socket) session.socket->Break();
    session.socket = &socket;
    session.presence = {caller.userId, caller.sessionId, caller.userName};
    session.isShown = FromQuery(socket.query, "online") == "true";
    byUser.emplace(caller.userId, caller.sessionId);
    ShowOnline(caller.userId);
    log.Write("realtime", caller.userId, "open", isNew ? "new" : "back");
    // Sent directly and not through Tell, so it takes no event number and is not kept.
    socket.Send(core::ToJson(wire::game::SocketMessage{.event = isNew ? "welcome" : "back"}));
    // With last=7 and events 5 to 9 kept, 8 and 9 are sent, in order.
    for (const auto& [number, message] : session.recent)
        if (number > heard) socket.Send(message);
}

std::vector<Realtime::Session*> Realtime::SessionsOf(const std::string& userId) {
    std::vector<Session*> found;
    // An empty session id sorts before all others, so the search starts at the user's first pair
    // and stops at the next user. at() throws if byUser names a session that is gone.
    for (auto s = byUser.lower_bound({userId, {}}); s != byUser.end() && s->first == userId; ++s) found.push_back(&sessions.at(s->second));
    return found;
}

Taken Realtime::Received(Socket& socket, std::string_view message) {
    const auto found = sessions.find(socket.caller.sessionId);
    // Input from a replaced socket or for a silent session counts as taken and is dropped without
    // an answer.
    if (found == sessions.end() || found->second.socket != &socket || found->second.isSilent) return {message.size()};
    if (message.empty()) {
        socket.Send({});
        return {};
    }
    const std::string_view line = message.substr(0, message.find('\n'));
    if (!line.empty()) Answer(found->second, ReadCall<wire::game::SocketCall>(line, "message"));  // anything else breaks the connection
    // One line is taken per call, with its newline: of "abc\nde" 4 bytes. For "de" alone, min
    // gives 2 instead of 3.
    return {std::min(message.size(), line.size() + 1)};
}

// Events that a call causes for its own caller are sent before its answer. The answer carries the
// call's id, is not kept, and is lost if the connection is gone. An unreadable input becomes a
// badInput answer, while an unknown name is logged only as "unknown".
void Realtime::Answer(Session& session, const wire::game::SocketCall& call) {
    wire::game::SocketMessage answer{.id = call.id};
    const auto known = calls.find(call.call);
    try {
        const std::string wrong = known == calls.end() ? "there is no such call" : known->second(session.presence, call.data.text);
        if (!wrong.empty()) answer.failure = wire::game::Failure{Reason::refused, wrong};
    } catch (const std::runtime_error& e) {
        answer.failure = wire::game::Failure{Reason::badInput, e.what()};
    }
    log.Write("realtime", session.presence.userId, known == calls.end() ? "unknown" : call.call,
              answer.failure ? core::NameOf(answer.failure->reason) : "done");
    if (session.socket) session.socket->Send(core::ToJson(answer, {.enumNames = true}));
}

// Stores the event even while the session has no socket or is silent; it then goes out when the
// player connects again, if it is still kept by then.
void Realtime::Tell(const std::string& sessionId, std::string_view event, std::string data) {
    const auto found = sessions.find(sessionId);
    if (found == sessions.end()) return;
    Session& session = found->second;
    wire::game::SocketMessage message{.number = ++session.lastEvent, .event = std::string(event), .data = {std::move(data)}};
    session.recent.emplace_back(message.number, core::ToJson(message));
    session.recentBytes += session.recent.back().second.size();
    while (session.recent.size() > maxRecent || session.recentBytes > maxRecentBytes) {
        session.recentBytes -= session.recent.front().second.size();
        session.recent.pop_front();
    }
    if (session.socket && !session.isSilent) session.socket->Send(session.recent.back().second);
}

void Realtime::Notify(const std::string& userId, const wire::game::Notification& notification) {
    const std::string data = core::ToJson(notification);
    for (const Session* session : SessionsOf(userId)) Tell(session->presence.sessionId, "notification", data);
}

void Realtime::Closed(Socket& socket) {
    const auto found = sessions.find(socket.caller.sessionId);
    if (found == sessions.end() || found->second.socket != &socket) return;
    log.Write("realtime", socket.caller.userId, "close", "done");
    found->second.socket = nullptr;
    // Step counts from here; until it forgets the session, parties and rooms keep the player as a
    // member.
    found->second.goneAt = office.clock.SteadyNow();
    ShowOnline(socket.caller.userId);
}

void Realtime::Step() {
    const Steady now = office.clock.SteadyNow();
    for (auto s = sessions.begin(); s != sessions.end();) {
        // Steps on first, because Forget erases this entry. A session that lost its socket at
        // second 100 goes at the first Step from second 110 on.
        const auto session = s++;
        if (!session->second.socket && now >= session->second.goneAt + memberStays) Forget(session);
    }
}

void Realtime::End(const std::string& sessionId) {
    const auto found = sessions.find(sessionId);
    if (found == sessions.end()) return;
    // Read before Forget destroys the session. Closing comes last, so that Closed finds no session
    // and does nothing.
    Socket* socket = found->second.socket;
    Forget(found);
    if (socket) socket->Close();
}

// Parties and rooms are left while the session still exists, as its id is read from the map's key.
// The user id is copied because ShowOnline needs it after the erase, when this session no longer
// counts.
void Realtime::Forget(Sessions::iterator session) {
    const std::string userId = session->second.presence.userId;
    parties.Leave(session->first);
    chats.LeaveAll(session->first);
    byUser.erase({userId, session->first});
    sessions.erase(session);
    ShowOnline(userId);
}

// Worked out anew from all the user's sessions: one that is connected and shown is enough, so
// closing one of two such sessions leaves the player online.
void Realtime::ShowOnline(const std::string& userId) {
    const auto all = SessionsOf(userId);
    office.online.Set(userId, std::any_of(all.begin(), all.end(), [](const Session* s) { return s->socket && s->isShown; }));
}

// Unlike End, this keeps the sessions, so the player can come back to them.
void Realtime::BreakLines(const std::string& userId) {
    for (const Session* session : SessionsOf(userId))
        if (session->socket) session->socket->Break();
}

void Realtime::HoldSilent(const std::string& userId, bool isSilent) {
    // Changes only sessions that exist now; one made later starts out not silent.
    for (auto& [id, session] : sessions)
        if (userId.empty() || session.presence.userId == userId) session.isSilent = isSilent;
}

}  // namespace services::game
