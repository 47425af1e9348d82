/*
 * Keeps named chat rooms in memory and passes arrivals, messages and departures on to their
 * members through tell. A room begins with its first Join and is erased with its last Leave, so
 * between calls a stored room has at least one member. LeaveAll has to be called when a session
 * ends, as nothing here notices that by itself.
 */
#include "services/game/realtime/ChatRooms.h"

#include <algorithm>

#include "services/game/accounts/Names.h"
#include "services/game/accounts/Secrets.h"

namespace services::game {

namespace {

constexpr std::size_t maxMembers = 500, maxRoomsOfOne = 10, maxContentBytes = 4 << 10;

}  // namespace

template <class T> void ChatRooms::TellMembers(const Room& room, std::string_view event, const T& data) {
    const std::string text = core::ToJson(data);
    for (const wire::game::Presence& member : room.members) tell(member.sessionId, event, text);
}

bool ChatRooms::IsIn(const Room& room, const std::string& sessionId) {
    return std::any_of(room.members.begin(), room.members.end(), [&](const wire::game::Presence& p) { return p.sessionId == sessionId; });
}

std::string ChatRooms::Join(const wire::game::Presence& player, const std::string& name) {
    if (name.empty() || !IsSoundText(name, 64)) return "a room's name has 1 to 64 characters";
    // The limit of ten rooms is per session: a second session of the same user counts from none.
    const auto own = std::count_if(rooms.begin(), rooms.end(), [&](const auto& r) { return IsIn(r.second, player.sessionId); });
    Room& room = rooms[name];
    if (room.id.empty()) room.id = Secrets::NewId();
    const bool isBack = IsIn(room, player.sessionId);
    if (!isBack && (room.members.size() >= maxMembers || std::size_t(own) >= maxRoomsOfOne)) {
        // rooms[name] has just made the room if it was missing; a refused first member must not
        // leave it behind empty.
        if (room.members.empty()) rooms.erase(name);
        return "too many are in this room, or you are in too many";
    }
    if (!isBack) {
        // The others are told before the newcomer is added, so the newcomer gets only the full
        // list below. A session that is already in gets that list again, and the others hear
        // nothing.
        TellMembers(room, "chatPresence", wire::game::ChatPresence{name, {player}, {}});
        room.members.push_back(player);
    }
    tell(player.sessionId, "chatRoom", core::ToJson(wire::game::ChatRoom{room.id, name, room.members}));
    return {};
}

std::string ChatRooms::Send(const wire::game::Presence& sender, const wire::game::ChatSend& wanted, Utc now) {
    const auto room = rooms.find(wanted.room);
    if (room == rooms.end() || !IsIn(room->second, sender.sessionId)) return "you are not in this room";
    if (wanted.content.text.size() > maxContentBytes) return "a message has at most 4 KB";
    TellMembers(room->second, "chatMessage",
                wire::game::ChatMessage{wanted.room, sender, wanted.content, now.time_since_epoch().count() / 1000});
    return {};
}

void ChatRooms::Leave(const std::string& sessionId, const std::string& name) {
    const auto room = rooms.find(name);
    if (room == rooms.end()) return;
    auto& members = room->second.members;
    const auto member =
        std::find_if(members.begin(), members.end(), [&](const wire::game::Presence& p) { return p.sessionId == sessionId; });
    if (member == members.end()) return;
    // Copied, because the erase destroys it and those who stay are still to be told who left.
    const wire::game::Presence gone = *member;
    members.erase(member);
    TellMembers(room->second, "chatPresence", wire::game::ChatPresence{name, {}, {gone}});
    if (members.empty()) rooms.erase(room);
}

void ChatRooms::LeaveAll(const std::string& sessionId) {
    for (auto next = rooms.begin(); next != rooms.end();) {
        // Steps on before Leave, which may erase this room; std::map keeps iterators to other
        // rooms valid.
        const std::string name = (next++)->first;
        Leave(sessionId, name);
    }
}

}  // namespace services::game
