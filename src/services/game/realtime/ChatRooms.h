// Rooms in which players write to each other. Messages are not stored: players who join later don't see them.
#pragma once
#include <functional>
#include <map>

#include "services/Clock.h"
#include "wire/Realtime.h"

namespace services::game {


class ChatRooms {
public:
    using Tell = std::function<void(const std::string& sessionId, std::string_view event, std::string data)>;
    explicit ChatRooms(Tell tell) : tell(std::move(tell)) {}

    // Each returns what is wrong, or nothing.
    std::string Join(const wire::game::Presence&, const std::string& room);
    std::string Send(const wire::game::Presence&, const wire::game::ChatSend&, Utc now);
    void Leave(const std::string& sessionId, const std::string& room);
    void LeaveAll(const std::string& sessionId);

private:
    struct Room {
        std::string id;
        std::vector<wire::game::Presence> members;
    };
    template <class T> void TellMembers(const Room&, std::string_view event, const T& data);
    static bool IsIn(const Room&, const std::string& sessionId);

    Tell tell;
    std::map<std::string, Room> rooms;
};

}  // namespace services::game
