// Parties of players, and the matchmaker that brings two of them together. It uses no sockets: messages to players go through Tell,
// in order.
#pragma once
#include <chrono>
#include <functional>
#include <list>
#include <map>

#include "wire/Realtime.h"

namespace services::game {


class Parties {
public:
    using Steady = std::chrono::steady_clock::time_point;
    using Presence = wire::game::Presence;
    using Tell = std::function<void(const std::string& sessionId, std::string_view event, std::string data)>;
    explicit Parties(Tell tell) : tell(std::move(tell)) {}

    // Each returns what is wrong, or nothing. A session is in one party at most: entering another leaves the first.
    std::string Create(const Presence&, const wire::game::PartyCreate&);
    std::string Join(const Presence&, const wire::game::PartyJoin&);
    std::string Accept(const std::string& creatorSession, const wire::game::PartyAccept&);  // a player who asked to join
    void Leave(const std::string& sessionId);
    std::string Send(const Presence&, const wire::game::PartySend&);

    // Any member acts for the whole party. Entering again sends the same ticket again. A player who enters alone is matched as soon
    // as enough others have.
    std::string EnterMatchmaker(const Presence&, const wire::game::MatchmakerEnter&, Steady now);
    void LeaveMatchmaker(const std::string& sessionId);

    std::size_t Count() const { return parties.size(); }

private:
    struct Party {
        std::string id;
        bool isOpen = true;
        std::size_t places = 1;
        std::vector<Presence> members;
        std::vector<Presence> asking;  // to join a party that is not open
        std::string ticket;  // empty outside the matchmaker
        wire::game::MatchmakerEnter wanted;
    };
    struct Single {
        Presence player;
        wire::game::MatchmakerEnter wanted;
    };
    using Entry = std::list<Party>::iterator;

    Party* Find(const std::string& sessionId);
    void Enter(Party&, const Presence&);
    void EnterAlone(const Presence&, const wire::game::MatchmakerEnter&);
    void LeaveAlone(const std::string& sessionId);
    bool Fit(const Party&, const Party&) const;
    void Match(Party&, Party&, Steady now);
    template <class T> void TellMembers(const Party&, std::string_view event, const T& data, const std::string& exceptSession = {});

    Tell tell;
    std::list<Party> parties;                // oldest first
    std::vector<Party*> tickets;             // in the order of entry
    std::vector<Single> singles;             // likewise
    std::map<std::string, Entry> bySession;
    // A player who is matched again and again can hardly have played: each time, the wait before the next search gets longer.
    struct Pause {
        Steady matched;
        std::chrono::minutes length{1};
    };
    std::map<std::string, Pause> pauses;  // by user id
};

}  // namespace services::game
