/*
 * Keeps the open sockets of each user, who may have several, and sends a changed profile to all of
 * them as one JSON text.
 */
#include "services/objects/Watchers.h"

namespace services::objects {

void Watchers::Tell(const std::vector<std::string>& users, const wire::objects::Object& changed) {
    const std::string text = core::ToJson(changed);
    for (const std::string& user : users)
        if (const auto own = sockets.find(user); own != sockets.end())
            for (Socket* socket : own->second) socket->Send(text);
}

void Watchers::Opened(Socket& socket) {
    // Entered before the "{}" goes out, because from that message on the client relies on hearing
    // of changes.
    sockets[socket.caller.userId].insert(&socket);
    socket.Send("{}");
}

Taken Watchers::Received(Socket& socket, std::string_view message) {
    if (message.empty()) socket.Send({});  // a sign of life
    return {message.size()};
}

void Watchers::Closed(Socket& socket) {
    const auto own = sockets.find(socket.caller.userId);
    if (own == sockets.end()) return;
    own->second.erase(&socket);
    // Users without sockets don't stay in the map.
    if (own->second.empty()) sockets.erase(own);
}

}  // namespace services::objects
