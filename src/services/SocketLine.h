// A WebSocket on the server's side: reads as fast as the limits allow, writes in order, disconnects clients that don't read. Only for
// .cpp files: it includes Boost.Beast.
#pragma once
#include <deque>

#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http/message.hpp>
#include <boost/beast/http/string_body.hpp>
#include <boost/beast/websocket/stream.hpp>

#include "core/Stream.h"
#include "services/Share.h"
#include "services/Socket.h"

namespace services {

class SocketLine : public Socket, public std::enable_shared_from_this<SocketLine> {
public:
    using HttpRequest = boost::beast::http::request<boost::beast::http::string_body>;

    SocketLine(core::Stream&&, std::unique_ptr<Share>, SocketHandler&, const SocketLimits&, std::function<void(SocketLine&)> forget);

    void Open(HttpRequest);

    void Send(std::string message) override;
    void Close() override;
    void Break() override;
    std::size_t Waiting() const override { return waiting; }

private:
    void Read();
    void Received(boost::beast::error_code);
    void Handle();
    std::chrono::steady_clock::duration Pause(Taken);
    void Write();
    void End();

    boost::beast::websocket::stream<core::Stream> stream;
    const std::unique_ptr<Share> share;
    boost::asio::steady_timer pause;
    boost::beast::flat_buffer incoming;
    SocketHandler& handler;
    const SocketLimits& limits;
    std::function<void(SocketLine&)> forget;

    std::deque<std::string> outgoing;
    std::size_t waiting = 0;
    std::chrono::steady_clock::time_point paidUntil;  // when what was received so far is within the rate
    bool isOpen = false, isWriting = false, isClosing = false, isBroken = false;
};

}  // namespace services
