// A TCP connection, encrypted or not, as a stream for Boost.Beast. Only for .cpp files: it is slow to compile.
#pragma once
#include <array>
#include <functional>
#include <memory>

#include <boost/asio/ssl/stream.hpp>
#include <boost/beast/core/buffers_range.hpp>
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

    // From here on everything is encrypted; the caller still has to do the handshake.
    Tls& Encrypt(boost::asio::ssl::context& context) {
        tls = std::make_unique<Tls>(*tcp, context);
        return *tls;
    }
    bool IsEncrypted() const { return tls != nullptr; }

    template <class Buffers, class Handler> void async_read_some(const Buffers& buffers, Handler&& handler) {
        const auto pieces = FirstOf<boost::asio::mutable_buffer>(buffers);
        Read(pieces, Kept<Moved>(std::forward<Handler>(handler)));
    }
    template <class Buffers, class Handler> void async_write_some(const Buffers& buffers, Handler&& handler) {
        const auto pieces = FirstOf<boost::asio::const_buffer>(buffers);
        Write(pieces, Kept<Moved>(std::forward<Handler>(handler)));
    }

    // WebSockets have a closing handshake of their own, so TLS needs none.
    template <class Handler> friend void async_teardown(boost::beast::role_type role, Stream& stream, Handler&& handler) {
        stream.Teardown(role, Kept<Closed>(std::forward<Handler>(handler)));
    }

private:
    // All reads and writes use the same types of buffers and handlers. Otherwise each caller would compile the network and
    // encryption code again, which takes a minute and a gigabyte each time.
    template <class Buffer> using Pieces = std::array<Buffer, 4>;
    using Moved = std::function<void(boost::beast::error_code, std::size_t bytes)>;
    using Closed = std::function<void(boost::beast::error_code)>;
    void Read(const Pieces<boost::asio::mutable_buffer>&, Moved);
    void Write(const Pieces<boost::asio::const_buffer>&, Moved);
    void Teardown(boost::beast::role_type, Closed);

    // Any further buffers are left to the next call.
    template <class Buffer, class Buffers> static Pieces<Buffer> FirstOf(const Buffers& buffers) {
        Pieces<Buffer> pieces;
        std::size_t count = 0;
        for (const Buffer piece : boost::beast::buffers_range_ref(buffers))
            if (piece.size() && count < pieces.size()) pieces[count++] = piece;
        return pieces;
    }
    // Handlers can only be moved, but a std::function has to be copyable.
    template <class Function, class Handler> static Function Kept(Handler&& handler) {
        return [kept = std::make_shared<std::decay_t<Handler>>(std::forward<Handler>(handler))](auto... outcome) { (*kept)(outcome...); };
    }

    std::unique_ptr<Tcp> tcp;
    std::unique_ptr<Tls> tls;
};

}  // namespace core
