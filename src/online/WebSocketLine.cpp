/*
 * Runs a client WebSocket on a network thread behind a Line that the main thread calls. Outgoing
 * bytes gather in `written`, move as whole messages into `outgoing` and leave one at a time;
 * incoming messages and the line's end wait in `arrived` until Take() fetches them. The mutex
 * guards `written` and `arrived`, while the stream and the flags belong to the network thread,
 * which main-thread calls reach by posting. Connect() leads to Greet(), which starts Read() and
 * WatchTime(), and a failure at any stage goes to End().
 */
#include "online/WebSocketLine.h"

#include <atomic>
#include <deque>
#include <mutex>

#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/post.hpp>
#include <boost/asio/ssl/context.hpp>
#include <boost/asio/steady_timer.hpp>
#include <boost/beast/core/flat_buffer.hpp>
#include <boost/beast/websocket/stream.hpp>

#include "online/Connect.h"

namespace online {

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;

namespace {

// How long the first unsent bytes wait for a Flush() before they are sent anyway.
constexpr std::chrono::milliseconds longFrame{5};

// The part shared with the network thread. It lives until its last operation has ended.
class WebSocketSession : public std::enable_shared_from_this<WebSocketSession> {
public:
    WebSocketSession(asio::io_context&, asio::ssl::context&, const ServerAddress&, LineSettings);

    // Called by the main thread.
    void Open();
    void Write(std::string_view bytes);
    void Flush();
    std::optional<LineEvent> Take();
    void Close();

private:
    using Error = boost::beast::error_code;
    using Clock = std::chrono::steady_clock;

    void Connect();
    void Greet();
    void Read();
    void Send();
    void SendNext();
    void WatchTime();
    void End(LineEnd, std::string status = {});

    const ServerAddress address;
    const LineSettings settings;
    asio::ssl::context& tls;
    asio::ip::tcp::resolver resolver;
    websocket::stream<core::Stream> stream;
    asio::steady_timer watch, late;
    websocket::response_type response;
    boost::beast::flat_buffer incoming;
    std::deque<std::string> outgoing;
    Clock::time_point heard, sent;
    std::atomic<Clock::time_point> framed = Clock::now();  // the last call of Take()
    bool isOpen = false, isSending = false, isClosing = false, isEnded = false;

    // Shared by both threads.
    std::mutex mutex;
    std::string written;
    std::deque<LineEvent> arrived;
};

// Opening happens here and not in the session's constructor, because shared_from_this() works only
// once a shared_ptr owns the session. Destruction merely posts Close(); the handlers' own pointers
// keep the session alive until they finish.
class WebSocketLine : public Line {
public:
    explicit WebSocketLine(std::shared_ptr<WebSocketSession> s) : session(std::move(s)) { session->Open(); }
    ~WebSocketLine() override { session->Close(); }
    void Write(std::string_view bytes) override { session->Write(bytes); }
    void Flush() override { session->Flush(); }
    std::optional<LineEvent> Take() override { return session->Take(); }

private:
    std::shared_ptr<WebSocketSession> session;
};

}  // namespace

WebSocketSession::WebSocketSession(asio::io_context& context, asio::ssl::context& tls, const ServerAddress& address, LineSettings s)
    : address(address), settings(std::move(s)), tls(tls), resolver(context), stream(context), watch(context), late(context) {}

// ---- On the main thread ----

void WebSocketSession::Open() {
    asio::post(stream.get_executor(), [self = shared_from_this()] { self->Connect(); });
}

// Joins bytes into one message: only the write that fills an empty buffer starts the wait, so "ab"
// and "c" within 5 ms leave as "abc" and the receiver can't tell the calls apart. An empty write
// starts nothing.
void WebSocketSession::Write(std::string_view bytes) {
    const std::lock_guard lock(mutex);
    const bool isFirst = written.empty();
    written += bytes;
    if (!isFirst || written.empty()) return;
    asio::post(stream.get_executor(), [self = shared_from_this()] {
        self->late.expires_after(longFrame);
        self->late.async_wait([self](Error error) {
            if (!error) self->Send();
        });
    });
}

void WebSocketSession::Flush() {
    const std::lock_guard lock(mutex);
    if (!written.empty()) asio::post(stream.get_executor(), [self = shared_from_this()] { self->Send(); });
}

std::optional<LineEvent> WebSocketSession::Take() {
    framed = Clock::now();
    const std::lock_guard lock(mutex);
    if (arrived.empty()) return {};
    LineEvent event = std::move(arrived.front());
    arrived.pop_front();
    return event;
}

// Sends what is still written, then closes. A line not yet open ends at once; during a write, that
// write's handler goes on to the close.
void WebSocketSession::Close() {
    asio::post(stream.get_executor(), [self = shared_from_this()] {
        self->isClosing = true;
        self->Send();
        if (!self->isOpen) self->End(LineEnd::broken);
        else if (!self->isSending) self->SendNext();
    });
}

// ---- On the network thread ----

void WebSocketSession::Connect() {
    if (isEnded) return;
    // Bounds the connection attempt. Greet() switches this limit off again, since from there the
    // WebSocket stream keeps its own.
    stream.next_layer().next_layer().expires_after(settings.silence);
    online::Connect(stream.next_layer(), resolver, tls, address,
                    [self = shared_from_this()](std::optional<LineEnd> problem, std::string text) {
                        if (problem || self->isEnded) return self->End(problem.value_or(LineEnd::unreachable), std::move(text));
                        self->Greet();
                    });
}

void WebSocketSession::Greet() {
    stream.next_layer().next_layer().expires_never();
    stream.set_option(websocket::stream_base::timeout{settings.silence, websocket::stream_base::none(), false});
    stream.set_option(websocket::stream_base::decorator([token = settings.token](websocket::request_type& request) {
        request.set(boost::beast::http::field::authorization, "Bearer " + token);
    }));
    stream.text(settings.isText);
    stream.auto_fragment(false);
    stream.read_message_max(settings.maxMessageBytes);
    stream.async_handshake(response, address.host, settings.path, [self = shared_from_this()](Error error) {
        // The server answered over HTTP but declined, so the status number is passed on as text,
        // such as "401".
        if (error == websocket::error::upgrade_declined) return self->End(LineEnd::refused, std::to_string(self->response.result_int()));
        if (error || self->isEnded) return self->End(LineEnd::unreachable);
        self->isOpen = true;
        self->heard = self->sent = Clock::now();
        // WatchTime() measures its lateness against this expiry, so it must be set before the
        // first call.
        self->watch.expires_at(self->heard);
        self->Read();
        self->WatchTime();
        self->SendNext();
    });
}

void WebSocketSession::Read() {
    stream.async_read(incoming, [self = shared_from_this()](Error error, std::size_t) {
        if (error) return self->End(error == websocket::error::bad_frame_payload ? LineEnd::unreadable : LineEnd::broken);
        self->heard = Clock::now();
        // An empty message serves as a beat: it renews `heard` but isn't handed on.
        if (const std::size_t bytes = self->incoming.size()) {
            const std::lock_guard lock(self->mutex);
            self->arrived.push_back({std::string(static_cast<const char*>(self->incoming.data().data()), bytes), {}, self->heard});
            self->incoming.consume(bytes);
        }
        self->Read();
    });
}

// Takes everything written so far, so a pending wait has nothing left to do and is cancelled.
// Before the handshake is done the message stays queued, and Greet() starts the sending.
void WebSocketSession::Send() {
    late.cancel();
    {
        const std::lock_guard lock(mutex);
        if (written.empty()) return;
        outgoing.push_back(std::exchange(written, {}));
    }
    if (isOpen && !isSending) SendNext();
}

// Writes one message and is called again by the handler until the queue is empty, since the stream
// allows one write at a time. The front message stays queued while it is being read. The closing
// handshake starts only after the last message.
void WebSocketSession::SendNext() {
    if (isEnded) return;
    if (outgoing.empty()) {
        if (isClosing)
            stream.async_close(websocket::close_code::normal, [self = shared_from_this()](Error) { self->End(LineEnd::broken); });
        return;
    }
    isSending = true;
    stream.async_write(asio::buffer(outgoing.front()), [self = shared_from_this()](Error error, std::size_t) {
        self->isSending = false;
        if (error) return self->End(LineEnd::broken);
        self->sent = Clock::now();
        self->outgoing.pop_front();
        self->SendNext();
    });
}

void WebSocketSession::WatchTime() {
    if (isEnded || isClosing) return;
    const Clock::time_point now = Clock::now();
    // If this comes late, the whole game stood still: data that arrived meanwhile is still unread.
    if (const auto late = now - watch.expiry(); late > std::chrono::seconds(1)) heard += late;
    if (now - heard > settings.silence) return End(LineEnd::silence);
    // No beat goes out once Take() hasn't been called for longestFrame, so beats don't make a hung
    // main thread look alive.
    if (now - sent >= settings.beat && !isSending && now - framed.load() < settings.longestFrame) {
        outgoing.emplace_back();
        SendNext();
    }
    // With a beat of 10 s, at second 12: last sent at 5 gives 15; last sent at 2 gives 22, because
    // `sent` changes only when a write completes.
    const Clock::time_point nextBeat = (sent + settings.beat > now ? sent : now) + settings.beat;
    // The extra millisecond is there because the test for silence is strict: at exactly `silence`
    // it would not yet end the line.
    watch.expires_at(std::min(nextBeat, heard + settings.silence + std::chrono::milliseconds(1)));
    watch.async_wait([self = shared_from_this()](Error error) {
        if (!error) self->WatchTime();
    });
}

// Reports the end once; repeated calls return early. Closing the socket makes pending operations
// fail, and their handlers may come back here. It locks the mutex, so no caller may hold it.
void WebSocketSession::End(LineEnd end, std::string status) {
    if (isEnded) return;
    isEnded = true;
    isOpen = false;
    resolver.cancel();
    watch.cancel();
    late.cancel();
    stream.next_layer().next_layer().close();
    const std::lock_guard lock(mutex);
    arrived.push_back({std::move(status), end});
}

std::unique_ptr<Line> OpenWebSocket(asio::io_context& context, asio::ssl::context& tls, const ServerAddress& address,
                                    LineSettings settings) {
    return std::make_unique<WebSocketLine>(std::make_shared<WebSocketSession>(context, tls, address, std::move(settings)));
}

}  // namespace online
