#include "services/Front.h"

#include <algorithm>
#include <condition_variable>
#include <fstream>
#include <limits>
#include <thread>
#include <unordered_map>

#include <boost/asio/io_context.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/write.hpp>
#include <boost/beast/core/detect_ssl.hpp>
#include <boost/beast/http/parser.hpp>
#include <boost/beast/http/read.hpp>

#include "services/Log.h"
#include "services/SocketLine.h"

namespace services {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using beast::error_code;
using Tcp = asio::ip::tcp;

namespace {

char ToLower(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

bool SameName(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return ToLower(x) == ToLower(y); });
}

int HexDigit(char c) {
    c = ToLower(c);
    return c >= '0' && c <= '9' ? c - '0' : c >= 'a' && c <= 'f' ? c - 'a' + 10 : -1;
}

std::string DecodePercents(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        const bool isCode = text[i] == '%' && i + 2 < text.size() && HexDigit(text[i + 1]) >= 0 && HexDigit(text[i + 2]) >= 0;
        out += isCode ? char(HexDigit(text[i + 1]) * 16 + HexDigit(text[i + 2])) : text[i];
        if (isCode) i += 2;
    }
    return out;
}

// "/game" fits "/game" and "/game/users", not "/games".
bool HasPrefix(std::string_view path, std::string_view prefix) {
    return path.starts_with(prefix) && (path.size() == prefix.size() || path[prefix.size()] == '/' || prefix.ends_with('/'));
}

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

// What all connections share.
struct Shared {
    FrontSettings settings;
    Log& log;
    const std::function<std::optional<Caller>(std::string_view token)>& findCaller;
    std::vector<Route> routes;
    std::vector<std::unique_ptr<SocketRoute>> socketRoutes;
    std::size_t connections = 0, callsUnderWay = 0;
    bool isStopping = false;

    asio::io_context context{1};
    std::optional<asio::ssl::context> tls;
    std::unordered_map<std::uint64_t, std::shared_ptr<SocketLine>> sockets;
    std::uint64_t lastSocket = 0;
};

Answer Failure(int status, std::string_view reason, std::string_view text) {
    return {.status = status, .body = R"({"reason":")" + std::string(reason) + R"(","text":")" + std::string(text) + "\"}"};
}

// One connection: its HTTP calls one after the other, until it becomes a WebSocket or ends.
class Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(Shared& front, Tcp::socket&& socket, std::string address, bool isLocal)
        : front(front), stream(std::move(socket)), address(std::move(address)), isLocal(isLocal) {
        ++front.connections;
    }
    ~Connection() { --front.connections; }

    void Start() {
        TcpLine().expires_after(std::chrono::seconds(10));
        beast::async_detect_ssl(TcpLine(), incoming, [self = shared_from_this()](error_code error, bool isEncrypted) {
            if (error) return;
            if (isEncrypted && self->front.tls) return self->Encrypt();
            // A plain line is for callers on this machine only.
            if (!isEncrypted && self->isLocal) self->Read();
        });
    }

private:
    core::Stream::Tcp& TcpLine() { return stream.next_layer(); }

    void Encrypt() {
        auto& tls = stream.Encrypt(*front.tls);
        tls.async_handshake(asio::ssl::stream_base::server, incoming.data(), [self = shared_from_this()](error_code error, std::size_t used) {
            self->incoming.consume(used);
            if (!error) self->Read();
        });
    }

    void Read() {
        parser.emplace();
        parser->body_limit(std::numeric_limits<std::uint64_t>::max());  // each route has its own
        parser->header_limit(16 << 10);
        TcpLine().expires_after(std::chrono::seconds(60));
        http::async_read_header(stream, incoming, *parser, [self = shared_from_this()](error_code error, std::size_t) {
            if (error) return self->Refuse(error);
            const std::size_t limit = self->BodyLimit();
            if (self->parser->content_length().value_or(0) > limit) return self->Refuse(http::error::body_limit);
            self->parser->body_limit(limit);
            http::async_read(self->stream, self->incoming, *self->parser, [self](error_code error, std::size_t) {
                if (error) return self->Refuse(error);
                self->Handle();
            });
        });
    }

    void Refuse(error_code error) {
        isLast = true;
        const std::string token = error == http::error::body_limit ? TokenOf(parser->get()) : std::string();
        // Long calls are for known callers; whoever was one is to come back with a fresh token.
        if (!token.empty() && front.findCaller && !front.findCaller(token)) Write(Failure(401, "signedOut", "the token is not known"));
        else if (error == http::error::body_limit) Write(Failure(413, "tooBig", "the request is too long"));
        else if (error.category() == http::make_error_code(http::error::bad_method).category() && error != http::error::end_of_stream)
            Write(Failure(400, "badInput", "no HTTP"));
    }

    std::size_t BodyLimit() const {
        const auto& head = parser->get();
        const std::string_view target(head.target().data(), head.target().size());
        const Route* route = FindRoute(DecodePercents(target.substr(0, target.find('?'))));
        return std::max(front.settings.bodyBytes, route && route->bodyBytes ? route->bodyBytes(TokenOf(head)) : 0);
    }

    template <class Head> static std::string TokenOf(const Head& head) {
        const std::string_view authorization(head[http::field::authorization].data(), head[http::field::authorization].size());
        return std::string(authorization.starts_with("Bearer ") ? authorization.substr(7) : "");
    }

    // The one with the longest fitting prefix.
    const Route* FindRoute(std::string_view path) const {
        const Route* route = nullptr;
        for (const Route& r : front.routes)
            if (HasPrefix(path, r.prefix) && (!route || r.prefix.size() > route->prefix.size())) route = &r;
        return route;
    }

    void Handle() {
        auto message = parser->release();
        isLast = !message.keep_alive();
        Request request;
        request.method = std::string(message.method_string());
        isHead = request.method == "HEAD";
        const std::string_view target(message.target().data(), message.target().size());
        const std::size_t question = target.find('?');
        const std::string path = DecodePercents(target.substr(0, question));
        if (question != target.npos) request.query = target.substr(question + 1);
        request.token = TokenOf(message);

        if (beast::websocket::is_upgrade(message)) return OpenSocket(path, request, std::move(message));

        const Route* route = FindRoute(path);
        if (!route) return Write(Failure(404, "notFound", "there is nothing here"));
        if (front.isStopping) return Write(Failure(503, "full", "the server is stopping"));

        request.path = path.substr(std::min(path.size(), route->prefix.size()));
        if (request.path.starts_with('/')) request.path.erase(0, 1);
        request.address = address;
        for (const auto& field : message) request.headers.emplace_back(field.name_string(), field.value());
        request.body = std::move(message.body());

        isCall = true;
        ++front.callsUnderWay;
        TcpLine().expires_never();  // how long an answer takes is the handler's affair
        auto self = shared_from_this();
        auto answered = std::make_shared<std::atomic<bool>>(false);
        try {
            route->handle(std::move(request), [self, answered](Answer answer) {
                if (answered->exchange(true)) return;
                asio::post(self->front.context, [self, answer = std::move(answer)]() mutable {
                    self->Write(std::move(answer));
                });
            });
        } catch (const std::exception& e) {
            if (answered->exchange(true)) return;
            front.log.Write("front", {}, "call", "failed");
            Write(Failure(500, "failed", "the server failed"));
        }
    }

    void OpenSocket(const std::string& path, const Request& request, SocketLine::HttpRequest&& message) {
        isLast = true;
        const auto route = std::find_if(front.socketRoutes.begin(), front.socketRoutes.end(), [&](const auto& r) { return r->path == path; });
        if (route == front.socketRoutes.end()) return Write(Failure(404, "notFound", "there is nothing here"));
        const std::optional<Caller> caller = front.findCaller ? front.findCaller(request.token) : std::nullopt;
        if (!caller) return Write(Failure(401, "signedOut", "the token is not known"));
        const std::string refusal = front.isStopping ? "full" : (*route)->handler->Refusal(*caller);
        if (!refusal.empty()) {
            front.log.Write(path.substr(1), caller->userId, "open", refusal);
            return Write(Failure(refusal == "banned" ? 403 : 503, refusal, ""));
        }

        auto socket = std::make_shared<SocketLine>(std::move(stream), *(*route)->handler, (*route)->limits, [&front = front](SocketLine& s) {
            --front.connections;
            front.sockets.erase(s.id);
        });
        ++front.connections;
        socket->id = ++front.lastSocket;
        socket->caller = *caller;
        socket->address = address;
        socket->query = request.query;
        front.sockets.emplace(socket->id, socket);
        socket->Open(std::move(message));
    }

    void Write(Answer&& answer) {
        if (answer.isLost && answer.file.empty()) {
            EndCall();
            return TcpLine().close();
        }
        std::uint64_t length = answer.body.size();
        if (!answer.file.empty()) {
            file.open(answer.file, std::ios::binary | std::ios::ate);
            const std::uint64_t size = file ? std::uint64_t(file.tellg()) : 0;
            if (!file || answer.fileFrom > size) {
                file = {};
                return Write(Failure(404, "notFound", "no such file"));
            }
            length = size - answer.fileFrom;
            file.seekg(std::streamoff(answer.fileFrom));
        }
        fileLeft = answer.file.empty() || isHead ? 0 : length;
        cutAt = answer.isLost ? (length + 1) / 2 : 0;

        outgoing = "HTTP/1.1 " + std::to_string(answer.status) + ' ' + std::string(http::obsolete_reason(http::int_to_status(unsigned(answer.status)))) + "\r\n";
        if (!answer.type.empty()) outgoing += "Content-Type: " + answer.type + "\r\n";
        for (const auto& [name, value] : answer.headers) outgoing += name + ": " + value + "\r\n";
        outgoing += "Content-Length: " + std::to_string(length) + (isLast ? "\r\nConnection: close\r\n\r\n" : "\r\n\r\n");
        if (answer.file.empty() && !isHead) outgoing += answer.body;
        WritePiece();
    }

    void WritePiece() {
        TcpLine().expires_after(std::chrono::seconds(30));
        asio::async_write(stream, asio::buffer(outgoing), [self = shared_from_this()](error_code error, std::size_t) {
            if (error || self->fileLeft == 0) self->EndCall();
            if (error) return;
            if (self->fileLeft == 0) return self->Written();
            self->outgoing.resize(std::min<std::uint64_t>(self->fileLeft, 128 << 10));
            self->file.read(self->outgoing.data(), std::streamsize(self->outgoing.size()));
            self->fileLeft -= self->outgoing.size();
            if (!self->file || self->fileLeft < self->cutAt) {  // shorter than it was: the caller sees a cut-off answer
                self->EndCall();
                return self->TcpLine().close();
            }
            self->WritePiece();
        });
    }

    void EndCall() {
        if (isCall) --front.callsUnderWay;
        isCall = false;
    }

    void Written() {
        file = {};
        outgoing = {};
        if (!isLast && !front.isStopping) return Read();
        error_code ignored;
        TcpLine().socket().shutdown(Tcp::socket::shutdown_send, ignored);
        TcpLine().expires_after(std::chrono::seconds(5));
        Drain();
    }

    // Whoever is still sending would lose the answer if the line were cut now.
    void Drain() {
        incoming.clear();
        TcpLine().async_read_some(incoming.prepare(64 << 10), [self = shared_from_this()](error_code error, std::size_t) {
            if (!error) self->Drain();
        });
    }

    Shared& front;
    core::Stream stream;
    std::string address;
    bool isLocal, isLast = false, isHead = false, isCall = false;
    beast::flat_buffer incoming;
    std::optional<http::request_parser<http::string_body>> parser;
    std::string outgoing;
    std::ifstream file;
    std::uint64_t fileLeft = 0, cutAt = 0;
};

}  // namespace

std::string_view Request::Header(std::string_view name) const {
    for (const auto& [key, value] : headers)
        if (SameName(key, name)) return value;
    return {};
}

struct Front::Inside : Shared {
    Tcp::acceptor acceptor{context};
    asio::steady_timer pause{context};
    std::vector<std::unique_ptr<asio::steady_timer>> timers;
    std::thread thread;
    std::uint16_t port = 0;

    void LoadCertificate();
    void Accept();
    void Take(Tcp::socket&&);
    void Repeat(asio::steady_timer&, std::chrono::milliseconds, std::shared_ptr<std::function<void()>>);
    void WaitForEnd(std::chrono::steady_clock::time_point latest);
};

Front::Front(FrontSettings settings, Log& log) : inside(new Inside{{.settings = std::move(settings), .log = log, .findCaller = findCaller}}) {}

Front::~Front() { Stop(); }

void Front::AddRoute(std::string prefix, HttpHandler handle, BodyLimit bodyBytes) { inside->routes.push_back({std::move(prefix), std::move(handle), std::move(bodyBytes)}); }

void Front::AddSocket(std::string path, SocketHandler& handler, SocketLimits limits) {
    inside->socketRoutes.push_back(std::make_unique<SocketRoute>(SocketRoute{std::move(path), &handler, limits}));
}

std::uint16_t Front::Port() const { return inside->port; }
std::size_t Front::ConnectionCount() const { return inside->connections; }
void Front::Post(std::function<void()> run) { asio::post(inside->context, std::move(run)); }

void Front::After(std::chrono::milliseconds time, std::function<void()> run) {
    auto timer = std::make_shared<asio::steady_timer>(inside->context, time);
    timer->async_wait([timer, run = std::move(run)](error_code) { run(); });
}

void Front::Start() {
    Inside& in = *inside;
    try {
        if (!in.settings.certificateFile.empty()) in.LoadCertificate();
        const Tcp::endpoint place(asio::ip::make_address(in.settings.address), in.settings.port);
        in.acceptor.open(place.protocol());
        in.acceptor.set_option(asio::socket_base::reuse_address(true));
        in.acceptor.bind(place);
        in.acceptor.listen(4096);
        in.port = in.acceptor.local_endpoint().port();
    } catch (const boost::system::system_error& e) {
        throw std::runtime_error("cannot listen on " + in.settings.address + " port " + std::to_string(in.settings.port) + ": " + e.code().message());
    }
    in.Accept();
    in.thread = std::thread([&in] { in.context.run(); });
}

void Front::Inside::LoadCertificate() {
    tls.emplace(asio::ssl::context::tls_server);
    tls->use_certificate_chain_file(settings.certificateFile);
    tls->use_private_key_file(settings.keyFile, asio::ssl::context::pem);
    SSL_CTX_set_min_proto_version(tls->native_handle(), TLS1_2_VERSION);
    SSL_CTX_set_mode(tls->native_handle(), SSL_MODE_RELEASE_BUFFERS);  // a line at rest needs 34 KB less
    SSL_CTX_set1_groups_list(tls->native_handle(), "X25519:P-256");  // eight times faster than the library's first choice
}

void Front::Inside::Accept() {
    acceptor.async_accept([this](error_code error, Tcp::socket socket) {
        if (error == asio::error::operation_aborted || isStopping) return;
        if (!error) {
            Take(std::move(socket));
            return Accept();
        }
        // Out of file handles: the next caller waits a moment.
        pause.expires_after(std::chrono::milliseconds(100));
        pause.async_wait([this](error_code) { Accept(); });
    });
}

void Front::Inside::Take(Tcp::socket&& socket) {
    error_code error;
    const auto caller = socket.remote_endpoint(error).address();
    if (error || connections >= settings.connections) return;
    socket.set_option(Tcp::no_delay(true), error);
    std::make_shared<Connection>(*this, std::move(socket), caller.to_string(), caller.is_loopback())->Start();
}

void Front::Every(std::chrono::milliseconds time, std::function<void()> run) {
    inside->timers.push_back(std::make_unique<asio::steady_timer>(inside->context));
    inside->Repeat(*inside->timers.back(), time, std::make_shared<std::function<void()>>(std::move(run)));
}

void Front::Inside::Repeat(asio::steady_timer& timer, std::chrono::milliseconds time, std::shared_ptr<std::function<void()>> run) {
    timer.expires_after(time);
    timer.async_wait([=, this, &timer](error_code error) {
        if (error) return;
        (*run)();
        Repeat(timer, time, run);
    });
}

void Front::CloseSockets(const std::function<bool(const Socket&)>& which) {
    for (const auto& [id, socket] : inside->sockets)
        if (which(*socket)) socket->Close();
}

void Front::Stop() {
    Inside& in = *inside;
    if (!in.thread.joinable()) return;
    asio::post(in.context, [&in] {
        in.isStopping = true;
        error_code ignored;
        in.acceptor.close(ignored);
        for (const auto& [id, socket] : in.sockets) socket->Close();
        in.WaitForEnd(std::chrono::steady_clock::now() + std::chrono::seconds(5));
    });
    in.thread.join();
}

void Front::Inside::WaitForEnd(std::chrono::steady_clock::time_point latest) {
    const auto now = std::chrono::steady_clock::now();
    if ((callsUnderWay == 0 && sockets.empty()) || now > latest + std::chrono::seconds(1)) return context.stop();
    if (now > latest)
        for (const auto& [id, socket] : sockets) socket->Break();
    pause.expires_after(std::chrono::milliseconds(5));
    pause.async_wait([=, this](error_code) { WaitForEnd(latest); });
}

}  // namespace services
