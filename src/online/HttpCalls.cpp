/*
 * Sends each call as an HTTP POST and keeps lines that the server leaves open in idle, for later
 * calls. Post only prepares an Exchange and hands it to the context; idle is touched there alone,
 * so it has no lock. An Exchange lives through the callbacks of its current step and ends by
 * calling done.
 */
#include "online/HttpCalls.h"

#include <boost/asio/io_context.hpp>
#include <boost/asio/post.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/http.hpp>

#include "online/Connect.h"

namespace online {

namespace asio = boost::asio;
namespace http = boost::beast::http;
using Error = boost::beast::error_code;

namespace {

// The buffer belongs to the line and not to one call, because a read may take in bytes beyond the
// end of its message.
struct HttpLine {
    explicit HttpLine(asio::io_context& context) : stream(context), resolver(context) {}
    core::Stream stream;
    asio::ip::tcp::resolver resolver;
    boost::beast::flat_buffer incoming;
};

}  // namespace

struct HttpCalls::Pool {
    asio::io_context& context;
    asio::ssl::context& tls;
    const ServerAddress address;
    std::vector<std::unique_ptr<HttpLine>> idle;
};

namespace {

// One call on its way. A line that was idle may have been closed by the server meanwhile: then a new one is tried.
class Exchange : public std::enable_shared_from_this<Exchange> {
public:
    // A template, since Pool is private to HttpCalls and cannot be named here. lines points to
    // idle but shares ownership of the whole Pool, so address stays valid even when HttpCalls is
    // gone.
    template <class PoolPtr> Exchange(PoolPtr pool, HttpCall&& call, std::chrono::milliseconds patience, std::function<void(HttpAnswer)>&& done)
        : context(pool->context), tls(pool->tls), address(pool->address), lines(pool, &pool->idle), until(std::chrono::steady_clock::now() + patience), done(std::move(done)) {
        request.method(http::verb::post);
        request.target(call.path);
        request.set(http::field::host, address.host);
        if (!call.token.empty()) request.set(http::field::authorization, "Bearer " + call.token);
        if (!call.requestId.empty()) request.set("Request-Id", call.requestId);
        request.body() = std::move(call.body);
        // Sets Content-Length from the body, so it must come after it.
        request.prepare_payload();
    }

    void Start() {
        isReused = !lines->empty();
        if (!isReused) return Connect();
        line = std::move(lines->back());
        lines->pop_back();
        Send();
    }

private:
    void Connect() {
        line = std::make_unique<HttpLine>(context);
        line->stream.next_layer().expires_at(until);
        // The callback holds the Exchange, so the stream, resolver and address that Connect refers
        // to outlive the attempt.
        online::Connect(line->stream, line->resolver, tls, address, [self = shared_from_this()](std::optional<LineEnd> problem, const std::string& text) {
            problem ? self->done({.body = text}) : self->Send();
        });
    }

    void Send() {
        // A reused line needs this again, as its deadline was lifted when it became idle.
        line->stream.next_layer().expires_at(until);
        http::async_write(line->stream, request, [self = shared_from_this()](Error error, std::size_t) { error ? self->Break() : self->Read(); });
    }

    void Read() {
        // A parser serves one message, so a second try needs a new one.
        parser.emplace();
        parser->body_limit(16 << 20);
        http::async_read(line->stream, line->incoming, *parser, [self = shared_from_this()](Error error, std::size_t) {
            if (error) return self->Break();
            const bool isKept = self->parser->get().keep_alive();
            HttpAnswer answer{int(self->parser->get().result_int()), std::move(self->parser->get().body())};
            if (isKept) {
                self->line->stream.next_layer().expires_never();
                // Put back before done, so that a call made there can already reuse the line. One
                // that is not kept ends with the Exchange.
                self->lines->push_back(std::move(self->line));
            }
            self->done(std::move(answer));
        });
    }

    void Break() {
        // Only a reused line gets a second try, and just one, since isReused is cleared. The
        // deadline is not renewed: with a patience of 10 s and a failure after 4 s, the new line
        // has 6 s left.
        if (!isReused || std::chrono::steady_clock::now() >= until) return done({});
        isReused = false;
        Connect();
    }

    asio::io_context& context;
    asio::ssl::context& tls;
    const ServerAddress& address;
    std::shared_ptr<std::vector<std::unique_ptr<HttpLine>>> lines;
    std::chrono::steady_clock::time_point until;
    std::function<void(HttpAnswer)> done;
    std::unique_ptr<HttpLine> line;
    bool isReused = false;
    http::request<http::string_body> request;
    std::optional<http::response_parser<http::string_body>> parser;
};

}  // namespace

HttpCalls::HttpCalls(Network& network, ServerAddress address) : pool(new Pool{network.Context(), network.Encryption(), std::move(address), {}}) {}

// The lines end on the thread that uses them.
HttpCalls::~HttpCalls() {
    // Taken first, because the move below empties pool.
    asio::io_context& context = pool->context;
    asio::post(context, [pool = std::move(pool)] { pool->idle.clear(); });
}

void HttpCalls::Post(HttpCall call, std::chrono::milliseconds patience, std::function<void(HttpAnswer)> done) {
    auto exchange = std::make_shared<Exchange>(pool, std::move(call), patience, std::move(done));
    asio::post(pool->context, [exchange] { exchange->Start(); });
}

}  // namespace online
