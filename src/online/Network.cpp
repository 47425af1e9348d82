/*
 * Runs one io_context on a thread of its own and opens sockets that share it and one TLS context.
 * The destructor gives pending work up to a second to finish, then stops the context if needed and
 * joins the thread.
 */
#include "online/Network.h"

#include <boost/asio/executor_work_guard.hpp>
#include <boost/asio/io_context.hpp>
#include <boost/asio/ssl/context.hpp>
#include <future>
#include <thread>

#include "online/WebSocketLine.h"

namespace online {

namespace asio = boost::asio;

struct Network::Inside {
    asio::io_context context{1};
    asio::ssl::context tls{asio::ssl::context::tls_client};
    // Without this guard run() would return at once, as there is no work yet.
    asio::executor_work_guard<asio::io_context::executor_type> guard{context.get_executor()};
    std::promise<void> ended;
    // Declared last, so that context and ended exist before the thread uses them.
    std::thread thread{[this] {
        context.run();
        ended.set_value();
    }};
};

Network::Network() : inside(std::make_unique<Inside>()) {
    // The fingerprint proves who the server is; the library's default groups cost ten times as much.
    inside->tls.set_verify_mode(asio::ssl::verify_none);
    SSL_CTX_set1_groups_list(inside->tls.native_handle(), "X25519:P-256");
}

Network::~Network() {
    inside->guard.reset();
    if (inside->ended.get_future().wait_for(std::chrono::seconds(1)) == std::future_status::timeout) inside->context.stop();
    inside->thread.join();
}

std::unique_ptr<Line> Network::OpenSocket(const ServerAddress& address, LineSettings settings) {
    return OpenWebSocket(inside->context, inside->tls, address, std::move(settings));
}

asio::io_context& Network::Context() { return inside->context; }

}  // namespace online
