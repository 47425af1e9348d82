// A connection over a WebSocket, encrypted when the address has a fingerprint.
#pragma once
#include "online/Network.h"

namespace boost::asio::ssl {
class context;
}

namespace online {

std::unique_ptr<Line> OpenWebSocket(boost::asio::io_context&, boost::asio::ssl::context&, const ServerAddress&, LineSettings);

}  // namespace online
