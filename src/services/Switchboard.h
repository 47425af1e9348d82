// What all connections of a front share: where their calls and sockets go, who is calling, how many there are.
// Only for .cpp files: it includes Boost.Asio.
#pragma once
#include <functional>
#include <map>
#include <optional>
#include <unordered_map>
#include <vector>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ssl/context.hpp>

#include "services/Front.h"
#include "services/Share.h"
#include "services/SocketLine.h"

namespace services {

struct Switchboard {
    struct Route {
        std::string prefix;
        HttpHandler handle;
        BodyLimit bodyBytes;
    };
    struct SocketRoute {
        std::string path;
        SocketHandler* handler;
        SocketLimits limits;
    };
    const Route* FindRoute(std::string_view path) const;  // the one with the longest fitting prefix
    std::optional<Caller> FindCaller(std::string_view path, std::string_view token) const;

    FrontSettings settings;
    Log& log;
    const Front::FindCaller& findCaller;
    std::vector<std::pair<std::string, Front::FindCaller>> callersBelow;
    std::vector<Route> routes;
    std::vector<std::unique_ptr<SocketRoute>> socketRoutes;
    Shares shares{settings.connections, settings.connectionsOfAddress, settings.bytesOfAddress};
    std::map<std::string, std::size_t> linesOfPlayer;  // by path and user id
    std::size_t callsUnderWay = 0;
    bool isStopping = false;

    boost::asio::io_context context{1};
    std::optional<boost::asio::ssl::context> tls;
    std::unordered_map<std::uint64_t, std::shared_ptr<SocketLine>> sockets;
    std::uint64_t lastSocket = 0;
};

}  // namespace services
