/*
 * Listens on the port and hands each accepted socket to a Connection, which finds routes and
 * callers through the Switchboard that Inside extends. Start() binds on the caller's thread, so
 * that errors reach the caller, and then starts the one network thread. That thread runs the Asio
 * context until Stop() posts the shutdown to it and joins it. Accepting, timers and shutdown are
 * all handlers on this context, so they share their state without locks.
 */
#include "services/Front.h"

#include <thread>

#include <boost/asio/steady_timer.hpp>

#include "core/Letters.h"
#include "services/Connection.h"
#include "services/Log.h"

namespace services {

namespace asio = boost::asio;
using boost::beast::error_code;
using Tcp = asio::ip::tcp;

namespace {

constexpr std::size_t turnedAway = 100;  // connections beyond the limit, to tell callers that the server is full

// "/game" fits "/game" and "/game/users", not "/games".
bool HasPrefix(std::string_view path, std::string_view prefix) {
    // The size check comes first, so that the index stays within the path. A prefix that ends in
    // '/' has its boundary already: "/a/" fits "/a/b".
    return path.starts_with(prefix) && (path.size() == prefix.size() || path[prefix.size()] == '/' || prefix.ends_with('/'));
}

}  // namespace

// Gives the first match as a view into the query, without decoding it. With "a=1&token=x" and
// "token", the first round drops "a=1&" and the second returns "x". A missing name and an empty
// value look the same.
std::string_view FromQuery(std::string_view query, std::string_view name) {
    while (!query.empty()) {
        const std::string_view part = query.substr(0, query.find('&'));
        // The last part has no '&' after it, so size() + 1 would reach past the end.
        query.remove_prefix(std::min(query.size(), part.size() + 1));
        if (part.starts_with(name) && part.substr(name.size()).starts_with('=')) return part.substr(name.size() + 1);
    }
    return {};
}

std::string_view Request::Header(std::string_view name) const {
    for (const auto& [key, value] : headers)
        if (core::SameButCase(key, name)) return value;
    return {};
}

// The order of adding doesn't matter, except that of two equal prefixes the first one wins.
const Switchboard::Route* Switchboard::FindRoute(std::string_view path) const {
    const Route* route = nullptr;
    for (const Route& r : routes)
        if (HasPrefix(path, r.prefix) && (!route || r.prefix.size() > route->prefix.size())) route = &r;
    return route;
}

// Unlike in FindRoute, the first matching prefix decides, even if a later one is longer. Its
// answer is final: a token unknown there is not tried with findCaller.
std::optional<Caller> Switchboard::FindCaller(std::string_view path, std::string_view token) const {
    for (const auto& [prefix, find] : callersBelow)
        if (HasPrefix(path, prefix)) return find(token);
    return findCaller ? findCaller(token) : std::nullopt;
}

struct Front::Inside : Switchboard {
    Tcp::acceptor acceptor{context};
    asio::steady_timer pause{context};
    std::vector<std::unique_ptr<asio::steady_timer>> timers;
    std::thread thread;
    std::uint16_t port = 0;

    void LoadCertificate();
    void Run();
    void Accept();
    void Take(Tcp::socket&&);
    void Repeat(asio::steady_timer&, std::chrono::milliseconds, std::shared_ptr<std::function<void()>>);
    void WaitForEnd(std::chrono::steady_clock::time_point latest);
};

Front::Front(FrontSettings settings, Log& log)
    : inside(new Inside{{.settings = std::move(settings), .log = log, .findCaller = findCaller}}) {}

Front::~Front() { Stop(); }

void Front::AddRoute(std::string prefix, HttpHandler handle, BodyLimit bodyBytes) {
    inside->routes.push_back({std::move(prefix), std::move(handle), std::move(bodyBytes)});
}

// Keeps only a pointer to the handler, which must therefore outlive its use by the network thread.
void Front::AddSocket(std::string path, SocketHandler& handler, SocketLimits limits) {
    inside->socketRoutes.push_back(std::make_unique<Switchboard::SocketRoute>(Switchboard::SocketRoute{std::move(path), &handler, limits}));
}

void Front::SetCallers(std::string prefix, FindCaller find) { inside->callersBelow.emplace_back(std::move(prefix), std::move(find)); }

std::uint16_t Front::Port() const { return inside->port; }
std::size_t Front::ConnectionCount() const { return inside->shares.count; }
void Front::Post(std::function<void()> run) { asio::post(inside->context, std::move(run)); }

void Front::After(std::chrono::milliseconds time, std::function<void()> run) {
    auto timer = std::make_shared<asio::steady_timer>(inside->context, time);
    // The handler holds the timer itself, since destroying the timer would cancel the wait. If the
    // context stops first, `run` is never called.
    timer->async_wait([timer, run = std::move(run)](error_code) { run(); });
}

// A certificate that cannot be loaded throws before the port is opened.
void Front::Start() {
    Inside& in = *inside;
    if (!in.settings.certificateFile.empty()) in.LoadCertificate();
    try {
        const Tcp::endpoint place(asio::ip::make_address(in.settings.address), in.settings.port);
        in.acceptor.open(place.protocol());
        in.acceptor.set_option(asio::socket_base::reuse_address(true));
        in.acceptor.bind(place);
        in.acceptor.listen(4096);
        // Asks the socket, since the settings may say 0 for a free port.
        in.port = in.acceptor.local_endpoint().port();
    } catch (const boost::system::system_error& e) {
        throw std::runtime_error("cannot listen on " + in.settings.address + " port " + std::to_string(in.settings.port) + ": " +
                                 e.code().message());
    }
    // The first accept is pending before the thread starts; without any work, context.run() would
    // return at once and Run() would end.
    in.Accept();
    in.thread = std::thread([&in] { in.Run(); });
}

void Front::Inside::LoadCertificate() {
    tls.emplace(asio::ssl::context::tls_server);
    tls->use_certificate_chain_file(settings.certificateFile);
    tls->use_private_key_file(settings.keyFile, asio::ssl::context::pem);
    SSL_CTX_set_min_proto_version(tls->native_handle(), TLS1_2_VERSION);
    SSL_CTX_set_mode(tls->native_handle(), SSL_MODE_RELEASE_BUFFERS);  // an idle connection needs 34 KB less
    SSL_CTX_set1_groups_list(tls->native_handle(), "X25519:P-256");  // eight times faster than the library's first choice
}

// An exception in one caller's request must not end others' matches. So recurring work first schedules its next run.
void Front::Inside::Run() {
    while (!context.stopped()) {
        try {
            // After an exception, run() may be called again without a restart and goes on with the
            // next handler.
            context.run();
        } catch (const std::exception& e) {
            log.Write("front", {}, "failed", e.what());
        }
    }
}

void Front::Inside::Accept() {
    acceptor.async_accept([this](error_code error, Tcp::socket socket) {
        // Closing the acceptor aborts a pending accept. isStopping covers the rest: a socket
        // accepted just before, and the retry below, which WaitForEnd cuts short by reusing
        // `pause` and which then meets a closed acceptor.
        if (error == asio::error::operation_aborted || isStopping) return;
        if (!error) {
            // Comes before Take(), so that an exception there doesn't end the accepting.
            Accept();
            return Take(std::move(socket));
        }
        // Out of file handles: the next caller waits a moment.
        pause.expires_after(std::chrono::milliseconds(100));
        pause.async_wait([this](error_code) { Accept(); });
    });
}

// An early return drops the socket without an answer. With the default settings this happens from
// 20,100 open connections on, or from 210 of one address (200 + 100 / 10).
void Front::Inside::Take(Tcp::socket&& socket) {
    error_code error;
    const auto caller = socket.remote_endpoint(error).address();
    if (error || shares.count >= settings.connections + turnedAway) return;
    const std::string address = caller.to_string();
    if (const auto own = shares.addresses.find(address);
        own != shares.addresses.end() && own->second.connections >= settings.connectionsOfAddress + turnedAway / 10)
        return;
    // Small messages then go out at once instead of being gathered. The connection works without
    // it too, so an error is ignored.
    socket.set_option(Tcp::no_delay(true), error);
    std::make_shared<Connection>(*this, std::move(socket), address, caller.is_loopback())->Start();
}

void Front::Every(std::chrono::milliseconds time, std::function<void()> run) {
    // The timers are held by pointer, so that the reference given to Repeat() stays valid when the
    // vector grows.
    inside->timers.push_back(std::make_unique<asio::steady_timer>(inside->context));
    inside->Repeat(*inside->timers.back(), time, std::make_shared<std::function<void()>>(std::move(run)));
}

void Front::Inside::Repeat(asio::steady_timer& timer, std::chrono::milliseconds time, std::shared_ptr<std::function<void()>> run) {
    timer.expires_after(time);
    timer.async_wait([=, this, &timer](error_code error) {
        if (error) return;
        // The time counts from the start of a run, not from its end: at 100 ms, work of 30 ms is
        // followed by a pause of 70 ms.
        Repeat(timer, time, run);
        (*run)();
    });
}

void Front::CloseSockets(const std::function<bool(const Socket&)>& which) {
    for (const auto& [id, socket] : inside->sockets)
        if (which(*socket)) socket->Close();
}

// Does nothing if the front never started or has stopped already, so the destructor may follow an
// explicit call. It must not be called on the network thread, which cannot join itself.
void Front::Stop() {
    Inside& in = *inside;
    if (!in.thread.joinable()) return;
    asio::post(in.context, [&in] {
        in.isStopping = true;
        error_code ignored;
        in.acceptor.close(ignored);
        in.WaitForEnd(std::chrono::steady_clock::now() + std::chrono::seconds(5));
        for (const auto& [id, socket] : in.sockets) socket->Close();
    });
    in.thread.join();
}

// Looks every 5 ms whether all calls and sockets are done. For the first 5 s it only waits, in the
// next second it breaks the remaining sockets at each look, and after 6 s it stops the context
// whatever is left.
void Front::Inside::WaitForEnd(std::chrono::steady_clock::time_point latest) {
    const auto now = std::chrono::steady_clock::now();
    if ((callsUnderWay == 0 && sockets.empty()) || now > latest + std::chrono::seconds(1)) return context.stop();
    pause.expires_after(std::chrono::milliseconds(5));
    pause.async_wait([=, this](error_code) { WaitForEnd(latest); });
    if (now > latest)
        for (const auto& [id, socket] : sockets) socket->Break();
}

}  // namespace services
