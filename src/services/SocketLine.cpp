/*
 * Runs one WebSocket from handshake to end. Reading is a loop: Read() waits for a message,
 * Handle() passes it to the handler, perhaps in parts, and Pause() decides when to go on. Sending
 * is a queue from which Write() takes one message at a time. Break() only closes the connection;
 * the reading loop then notices and calls End(), which tells the handler and the owner. The
 * callbacks hold a shared pointer, so the object outlives what is under way.
 */
#include "services/SocketLine.h"

#include <algorithm>

namespace services {

namespace asio = boost::asio;
namespace websocket = boost::beast::websocket;
using boost::beast::error_code;

SocketLine::SocketLine(core::Stream&& s, std::unique_ptr<Share> share, SocketHandler& handler, const SocketLimits& limits,
                       std::function<void(SocketLine&)> forget)
    : stream(std::move(s)),
      share(std::move(share)),
      pause(stream.get_executor()),
      handler(handler),
      limits(limits),
      forget(std::move(forget)) {
    stream.next_layer().next_layer().expires_never();  // the WebSocket has its own timeouts
    stream.set_option(websocket::stream_base::timeout{std::chrono::seconds(10), std::chrono::seconds(20), true});
    stream.read_message_max(limits.messageBytes);
    stream.text(limits.isText);
    stream.auto_fragment(false);
}

void SocketLine::Open(HttpRequest request) {
    auto kept = std::make_shared<HttpRequest>(std::move(request));
    stream.async_accept(*kept, [self = shared_from_this(), kept](error_code error) {
        // Opened() was not called yet, so Closed() must not be called either and End() is left
        // out.
        if (error || self->isBroken) return self->forget(*self);
        self->isOpen = true;
        self->handler.Opened(*self);
        self->Read();
    });
}

// From Open() to End() there is always one read or one pause under way, so that the end of the connection is always noticed.
void SocketLine::Read() {
    stream.async_read(incoming, [self = shared_from_this()](error_code error, std::size_t) { self->Received(error); });
}

void SocketLine::Received(error_code error) {
    if (error || (limits.isText && !stream.got_text())) return End();
    Handle();
}

// A message may hold thousands of requests. They cost as much as if each had come alone, and others get their turn between
// them.
void SocketLine::Handle() {
    if (isBroken) return End();
    // While the line is closing this value stays: the whole message is dropped unread.
    Taken taken{incoming.size()};
    try {
        if (!isClosing) taken = handler.Received(*this, {static_cast<const char*>(incoming.data().data()), incoming.size()});
    } catch (const std::exception&) {
        return End();  // disconnects a client whose messages cannot be understood
    }
    incoming.consume(taken.bytes);
    const bool isDone = incoming.size() == 0;
    if (isDone && incoming.capacity() > (64 << 10)) incoming.shrink_to_fit();

    const auto wait = Pause(taken);
    // On a broken line this goes to Handle() even when the message is done, because Handle() leads
    // to End().
    const auto next = [self = shared_from_this(), isDone] { isDone && !self->isBroken ? self->Read() : self->Handle(); };
    if (wait <= wait.zero()) return isDone ? Read() : asio::post(stream.get_executor(), next);
    pause.expires_after(wait);
    pause.async_wait([next](error_code) { next(); });
}

// Allows bursts of two seconds' worth.
std::chrono::steady_clock::duration SocketLine::Pause(Taken taken) {
    using namespace std::chrono;
    const auto now = steady_clock::now();
    // The dearer of the two counts. At 200 requests a second, a message with 1000 costs 5 seconds;
    // on an idle line the pause is 3, after the allowed burst of 2.
    const duration<double> cost(std::max(taken.requests / limits.requestsPerSecond, double(taken.bytes) / limits.bytesPerSecond));
    paidUntil = std::max(paidUntil, now) + duration_cast<steady_clock::duration>(cost);
    return paidUntil - now - seconds(2);
}

void SocketLine::Send(std::string message) {
    if (!isOpen || isClosing || isBroken) return;
    waiting += message.size();
    if (waiting > limits.waitingBytes || !share->Hold(message.size())) return Break();
    // The write under way refers to the front string, which stays in place when a deque grows at
    // its end.
    outgoing.push_back(std::move(message));
    if (!isWriting) Write();
}

void SocketLine::Write() {
    isWriting = true;
    stream.async_write(asio::buffer(outgoing.front()), [self = shared_from_this()](error_code error, std::size_t) {
        self->isWriting = false;
        if (error) return self->Break();
        // Bytes count as waiting until they are written, so both counts go down before the message
        // is removed.
        self->waiting -= self->outgoing.front().size();
        self->share->Release(self->outgoing.front().size());
        self->outgoing.pop_front();
        if (!self->outgoing.empty()) self->Write();
        else if (self->isClosing) self->stream.async_close(websocket::close_code::normal, [self](error_code) { self->Break(); });
    });
}

void SocketLine::Close() {
    if (isClosing || isBroken) return;
    isClosing = true;
    if (!isWriting && isOpen) stream.async_close(websocket::close_code::normal, [self = shared_from_this()](error_code) { self->Break(); });
}

void SocketLine::Break() {
    if (isBroken) return;
    isBroken = true;
    // Ends a pause early, so that Handle() runs now and finds the line broken. A read under way
    // fails through the close() below.
    pause.cancel();
    stream.next_layer().next_layer().close();
}

void SocketLine::End() {
    Break();
    handler.Closed(*this);
    forget(*this);
}

}  // namespace services
