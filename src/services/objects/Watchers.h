// Tells players at once when their profile changes. On the network thread.
//
// The first message of a connection is an empty object: from then on nothing is missed.
#pragma once
#include <map>
#include <set>

#include "services/Socket.h"
#include "wire/Objects.h"

namespace services::objects {

class Watchers : public SocketHandler {
public:
    void Tell(const std::vector<std::string>& users, const wire::objects::Object&);

private:
    void Opened(Socket&) override;
    Taken Received(Socket&, std::string_view message) override;
    void Closed(Socket&) override;

    std::map<std::string, std::set<Socket*>> sockets;  // by user id
};

}  // namespace services::objects
