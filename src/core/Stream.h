// A TCP connection, encrypted or not, as Boost.Beast wants its streams. Only for .cpp files: it is slow to compile.
#pragma once
#include <memory>

#include <boost/asio/ssl/stream.hpp>
#include <boost/beast/core/tcp_stream.hpp>
#include <boost/beast/websocket/teardown.hpp>

namespace core {

class Stream {
public:
    using Tcp = boost::beast::tcp_stream;
    using Tls = boost::asio::ssl::stream<Tcp&>;
    using next_layer_type = Tcp;
    using executor_type = Tcp::executor_type;

    explicit Stream(boost::asio::ip::tcp::socket&& socket) : tcp(std::make_unique<Tcp>(std::move(socket))) {}
    explicit Stream(boost::asio::io_context& context) : tcp(std::make_unique<Tcp>(context)) {}

    Tcp& next_layer() { return *tcp; }
    const Tcp& next_layer() const { return *tcp; }
    executor_type get_executor() { return tcp->get_executor(); }

    // From here on everything is encrypted; the caller still has to shake hands.
    Tls& Encrypt(boost::asio::ssl::context& context) {
        tls = std::make_unique<Tls>(*tcp, context);
        return *tls;
    }
    bool IsEncrypted() const { return tls != nullptr; }

    template <class Buffers, class Handler> void async_read_some(const Buffers& buffers, Handler&& handler) {
        tls ? tls->async_read_some(buffers, std::forward<Handler>(handler)) : tcp->async_read_some(buffers, std::forward<Handler>(handler));
    }
    template <class Buffers, class Handler> void async_write_some(const Buffers& buffers, Handler&& handler) {
        tls ? tls->async_write_some(buffers, std::forward<Handler>(handler)) : tcp->async_write_some(buffers, std::forward<Handler>(handler));
    }

    // A WebSocket says goodbye by itself, so the encryption needs no farewell of its own.
    template <class Handler> friend void async_teardown(boost::beast::role_type role, Stream& stream, Handler&& handler) {
        boost::beast::websocket::async_teardown(role, stream.tcp->socket(), std::forward<Handler>(handler));
    }

private:
    std::unique_ptr<Tcp> tcp;
    std::unique_ptr<Tls> tls;
};

}  // namespace core
