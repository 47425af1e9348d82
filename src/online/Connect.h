// Connects to a server, and encrypts when the address has a fingerprint, which must then be the server's. Only for .cpp files: it
// includes Boost.Beast.
#pragma once
#include <functional>
#include <optional>

#include <boost/asio/ip/tcp.hpp>

#include "core/Stream.h"
#include "online/Line.h"
#include "online/ServerAddress.h"

namespace online {

// Called with the reason for a failure, or with nothing.
using Connected = std::function<void(std::optional<LineEnd>, std::string text)>;

// All of these must outlive the attempt; closing the stream and cancelling the resolver end it early.
void Connect(core::Stream&, boost::asio::ip::tcp::resolver&, boost::asio::ssl::context&, const ServerAddress&, Connected);

}  // namespace online
