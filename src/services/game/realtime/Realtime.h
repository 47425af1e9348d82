// The game server's realtime socket: the players who are online, their events and parties. On the network thread.
//
// A session outlives its connection for ten seconds. A player who is back in time gets the events missed.
#pragma once
#include <deque>
#include <map>

#include "services/Socket.h"
#include "services/game/Desk.h"
#include "services/game/realtime/ChatRooms.h"
#include "services/game/realtime/Parties.h"

namespace services {
class Log;
}

namespace services::game {

class Realtime : public SocketHandler {
public:
    Realtime(Office&, Log&);

    void Step();  // a few times a second
    void Notify(const std::string& userId, const wire::game::Notification&);
    void End(const std::string& sessionId);  // signed out, or sent away

    std::size_t Count() const { return sessions.size(); }
    std::size_t PartyCount() const { return parties.Count(); }

    // For operators and tests.
    void BreakLines(const std::string& userId);
    void HoldSilent(const std::string& userId, bool isSilent);  // an empty id: all players
    bool isFull = false;

private:
    struct Session {
        wire::game::Presence presence;
        Socket* socket = nullptr;  // none while the connection is broken
        bool isShown = false, isSilent = false;
        Steady goneAt;
        std::string status;
        std::int64_t lastEvent = 0;
        std::deque<std::pair<std::int64_t, std::string>> recent;
        std::size_t recentBytes = 0;
    };
    using Sessions = std::map<std::string, Session>;

    std::string Refusal(const Caller&) override;
    void Opened(Socket&) override;
    Taken Received(Socket&, std::string_view message) override;
    void Closed(Socket&) override;

    void Answer(Session&, const wire::game::SocketCall&);
    // Each call returns what is wrong with it, or nothing.
    void AddCalls();
    template <class In, class Function> void Add(std::string name, Function);
    void Tell(const std::string& sessionId, std::string_view event, std::string data);
    void Forget(Sessions::iterator);
    void ShowOnline(const std::string& userId);
    std::vector<Session*> SessionsOf(const std::string& userId);

    Office& office;
    Log& log;
    Sessions sessions;
    std::set<std::pair<std::string, std::string>> byUser;  // user id, session id
    std::map<std::string, std::function<std::string(const wire::game::Presence&, std::string_view data)>> calls;
    Parties parties;
    ChatRooms chats;
};

}  // namespace services::game
