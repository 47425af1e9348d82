/*
 * Serves one TCP connection: it tells TLS from plain HTTP, reads a request, passes it to a route
 * or socket handler of the board and writes the answer. Start leads to Read, through Encrypt if
 * needed; Read ends in Handle or Refuse, and answers go out through Write and WritePiece. Written
 * then reads the next request or closes. Pending callbacks hold a shared_ptr to the connection,
 * which keeps it alive while an operation is under way. Hold counts the buffered bytes against the
 * share of the caller's address.
 */
#include "services/Connection.h"

#include <algorithm>
#include <charconv>
#include <limits>

#include <boost/asio/write.hpp>
#include <boost/beast/core/detect_ssl.hpp>
#include <boost/beast/http/read.hpp>

#include "services/Log.h"

namespace services {

namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;

namespace {

// Decodes in a single pass: "%41" becomes "A" and "%2541" becomes "%41". A percent sign without
// two hex digits after it, as in "%zz" or a final "%4", stays as it is.
std::string DecodePercents(std::string_view text) {
    std::string out;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned code = 0;
        const char* const digits = text.data() + i + 1;
        const bool isCode = text[i] == '%' && i + 2 < text.size() && std::from_chars(digits, digits + 2, code, 16).ptr == digits + 2;
        out += isCode ? char(code) : text[i];
        if (isCode) i += 2;
    }
    return out;
}

// Both texts go into the JSON unescaped, so they must not contain quotes or backslashes.
Answer Failure(int status, std::string_view reason, std::string_view text) {
    return {.status = status, .body = R"({"reason":")" + std::string(reason) + R"(","text":")" + std::string(text) + "\"}"};
}

template <class Head> std::string TokenOf(const Head& head) {
    const std::string_view authorization(head[http::field::authorization].data(), head[http::field::authorization].size());
    return std::string(authorization.starts_with("Bearer ") ? authorization.substr(7) : "");
}

// The query is cut off before decoding, so an encoded question mark (%3F) remains part of the
// path.
template <class Head> std::string PathOf(const Head& head) {
    const std::string_view target(head.target().data(), head.target().size());
    return DecodePercents(target.substr(0, target.find('?')));
}

}  // namespace

// The share reads this->address because the parameter has been moved from by then; the member
// address must therefore be declared before share.
Connection::Connection(Switchboard& board, asio::ip::tcp::socket&& socket, std::string address, bool isLocal)
    : board(board),
      stream(std::move(socket)),
      address(std::move(address)),
      isLocal(isLocal),
      share(std::make_unique<Share>(board.shares, this->address)) {}

// Replaces the amount held instead of adding to it: after Hold(1000), Hold(400) leaves 400 and
// Hold(0) gives everything back. When it fails, nothing is held.
bool Connection::Hold(std::size_t bytes) {
    share->Release(std::exchange(held, 0));
    if (!share->Hold(bytes)) return false;
    held = bytes;
    return true;
}

void Connection::Start() {
    TcpLine().expires_after(std::chrono::seconds(10));
    // When neither branch is taken, no new operation starts, so the last shared_ptr goes and the
    // connection closes without an answer.
    beast::async_detect_ssl(TcpLine(), incoming, [self = shared_from_this()](Error error, bool isEncrypted) {
        if (error) return;
        if (isEncrypted && self->board.tls) return self->Encrypt();
        // Unencrypted connections are for callers on this machine only.
        if (!isEncrypted && self->isLocal) self->Read();
    });
}

void Connection::Encrypt() {
    auto& tls = stream.Encrypt(*board.tls);
    // The detection has already read the start of the handshake into incoming, so those bytes are
    // handed over here and then consumed.
    tls.async_handshake(asio::ssl::stream_base::server, incoming.data(), [self = shared_from_this()](Error error, std::size_t used) {
        self->incoming.consume(used);
        if (!error) self->Read();
    });
}

void Connection::Read() {
    parser.emplace();
    // The parser compares Content-Length with its limit while it reads the header. With a lower
    // limit it would fail before BodyLimit could look at the path and token.
    parser->body_limit(std::numeric_limits<std::uint64_t>::max());  // each route has its own
    parser->header_limit(16 << 10);
    TcpLine().expires_after(std::chrono::seconds(60));
    http::async_read_header(stream, incoming, *parser, [self = shared_from_this()](Error error, std::size_t) {
        if (error) return self->Refuse(error);
        const std::size_t limit = self->BodyLimit();
        if (self->parser->content_length().value_or(0) > limit) return self->Refuse(http::error::body_limit);
        const bool hasBody = self->parser->chunked() || self->parser->content_length().value_or(0) > 0;
        // A chunked body does not tell its length, so the whole limit is held for it. The parser
        // stops it if it grows beyond that.
        if (hasBody && !self->Hold(self->parser->content_length().value_or(limit))) return self->Refuse(http::error::buffer_overflow);
        self->parser->body_limit(limit);
        http::async_read(self->stream, self->incoming, *self->parser, [self](Error error, std::size_t) {
            if (error) return self->Refuse(error);
            self->Handle();
        });
    });
}

void Connection::Refuse(Error error) {
    // The rest of a refused request may still be on its way and would be taken for the next one,
    // so the connection is not used again.
    isLast = true;
    const std::string token = error == http::error::body_limit ? TokenOf(parser->get()) : std::string();
    // Long requests need a known caller. If the token has expired, 401 tells the caller to come back with a new one.
    if (!token.empty() && !board.FindCaller(PathOf(parser->get()), token)) Write(Failure(401, "signedOut", "the token is not known"));
    else if (error == http::error::buffer_overflow) Write(Failure(503, "full", "too much comes from this address at once"));
    else if (error == http::error::body_limit) Write(Failure(413, "tooBig", "the request is too long"));
    else if (error.category() == http::make_error_code(http::error::bad_method).category() && error != http::error::end_of_stream)
        Write(Failure(400, "badInput", "no HTTP"));
}

std::size_t Connection::BodyLimit() const {
    const auto& head = parser->get();
    const Switchboard::Route* route = board.FindRoute(PathOf(head));
    // A route can raise the limit but not lower it: with 1000 in the settings, a route's 400
    // leaves 1000 and its 5000 gives 5000.
    return std::max(board.settings.bodyBytes, route && route->bodyBytes ? route->bodyBytes(TokenOf(head)) : 0);
}

void Connection::Handle() {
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

    const Switchboard::Route* route = board.FindRoute(path);
    if (!route) return Write(Failure(404, "notFound", "there is nothing here"));
    if (board.isStopping || share->isTooMany) {
        isLast = true;
        return Write(Failure(503, "full", board.isStopping ? "the server is stopping" : "the server is full"));
    }

    // With the prefix "/files", "/files/a/b" becomes "a/b". The min keeps substr from throwing
    // when the path is shorter than the prefix.
    request.path = path.substr(std::min(path.size(), route->prefix.size()));
    if (request.path.starts_with('/')) request.path.erase(0, 1);
    request.address = address;
    for (const auto& field : message) request.headers.emplace_back(field.name_string(), field.value());
    request.body = std::move(message.body());

    // From here on the call is counted, and each way out of it must pass EndCall.
    isCall = true;
    ++board.callsUnderWay;
    TcpLine().expires_never();  // the handler decides how long an answer takes
    auto self = shared_from_this();
    // Only the first answer counts. The flag is shared by the callback and the catch below, and it
    // is atomic because a handler may answer from another thread; the writing itself is posted to
    // the board's context.
    auto answered = std::make_shared<std::atomic<bool>>(false);
    try {
        route->handle(std::move(request), [self, answered](Answer answer) {
            if (answered->exchange(true)) return;
            asio::post(self->board.context, [self, answer = std::move(answer)]() mutable {
                self->Write(std::move(answer));
            });
        });
    } catch (const std::exception& e) {
        // A handler that answered before it threw keeps its answer.
        if (answered->exchange(true)) return;
        board.log.Write("front", {}, "call", "failed");
        Write(Failure(500, "failed", "the server failed"));
    }
}

void Connection::OpenSocket(const std::string& path, const Request& request, SocketLine::HttpRequest&& message) {
    isLast = true;
    const auto route = std::find_if(board.socketRoutes.begin(), board.socketRoutes.end(), [&](const auto& r) { return r->path == path; });
    if (route == board.socketRoutes.end()) return Write(Failure(404, "notFound", "there is nothing here"));
    const std::optional<Caller> caller = board.FindCaller(path, request.token);
    if (!caller) return Write(Failure(401, "signedOut", "the token is not known"));
    // The key joins path and player, so the limit applies to each socket route separately.
    const std::string player = path + ' ' + caller->userId;
    const auto own = board.linesOfPlayer.find(player);
    const bool isFull =
        board.isStopping || share->isTooMany || (own != board.linesOfPlayer.end() && own->second >= (*route)->limits.linesOfPlayer);
    // The handler is asked only when there is room. An empty string admits the caller; any other
    // word becomes the reason in the answer.
    const std::string refusal = isFull ? "full" : (*route)->handler->Refusal(*caller);
    if (!refusal.empty()) {
        board.log.Write(path.substr(1), caller->userId, "open", refusal);
        return Write(Failure(refusal == "banned" ? 403 : 503, refusal, ""));
    }

    // The stream and the share now belong to the SocketLine, so this connection must not use them
    // any more. The callback captures the board instead of this, as the connection may be gone
    // when the socket ends.
    auto socket = std::make_shared<SocketLine>(std::move(stream), std::move(share), *(*route)->handler, (*route)->limits,
                                               [&board = board, player](SocketLine& s) {
                                                   if (--board.linesOfPlayer[player] == 0) board.linesOfPlayer.erase(player);
                                                   board.sockets.erase(s.id);
                                               });
    // The entries are made before Open, so that a socket that ends early finds what its callback
    // has to remove.
    ++board.linesOfPlayer[player];
    socket->id = ++board.lastSocket;
    socket->caller = *caller;
    socket->address = address;
    socket->query = request.query;
    board.sockets.emplace(socket->id, socket);
    socket->Open(std::move(message));
}

void Connection::Write(Answer&& answer) {
    // A lost answer without a file is never sent: the connection just closes. One with a file is
    // cut off on the way, at cutAt.
    if (answer.isLost && answer.file.empty()) {
        EndCall();
        return TcpLine().close();
    }
    std::uint64_t length = answer.body.size();
    if (!answer.file.empty()) {
        // Opened at its end, the file tells its size through tellg. A fileFrom equal to the size
        // is allowed and gives an empty answer.
        file.open(answer.file, std::ios::binary | std::ios::ate);
        const std::uint64_t size = file ? std::uint64_t(file.tellg()) : 0;
        if (!file || answer.fileFrom > size) {
            file = {};
            return Write(Failure(404, "notFound", "no such file"));
        }
        length = size - answer.fileFrom;
        file.seekg(std::streamoff(answer.fileFrom));
    }
    // HEAD gets the true Content-Length but no content.
    fileLeft = answer.file.empty() || isHead ? 0 : length;
    // For 300000 bytes cutAt is 150000. The first piece of 131072 leaves 168928 and is sent; the
    // second would leave 37856, so the connection closes instead. Rounding up makes even a file of
    // one byte get lost.
    cutAt = answer.isLost ? (length + 1) / 2 : 0;

    outgoing = "HTTP/1.1 " + std::to_string(answer.status) + ' ' +
               std::string(http::obsolete_reason(http::int_to_status(unsigned(answer.status)))) + "\r\n";
    if (!answer.type.empty()) outgoing += "Content-Type: " + answer.type + "\r\n";
    for (const auto& [name, value] : answer.headers) outgoing += name + ": " + value + "\r\n";
    outgoing += "Content-Length: " + std::to_string(length) + (isLast ? "\r\nConnection: close\r\n\r\n" : "\r\n\r\n");
    // This also gives back what was held for the request. Files count as 0, since they pass
    // through memory in pieces of at most 128 KiB.
    if (!Hold(answer.file.empty() && !isHead ? answer.body.size() : 0)) {  // the caller requests more than it reads
        EndCall();
        return TcpLine().close();
    }
    if (answer.file.empty() && !isHead) outgoing += answer.body;
    WritePiece();
}

// The first call sends the head, with the body if there is one; later calls send a piece of the
// file each. The deadline is renewed for every piece, so a long file may take more than 30 seconds
// in all.
void Connection::WritePiece() {
    TcpLine().expires_after(std::chrono::seconds(30));
    asio::async_write(stream, asio::buffer(outgoing), [self = shared_from_this()](Error error, std::size_t) {
        if (error || self->fileLeft == 0) self->EndCall();
        if (error) return;
        if (self->fileLeft == 0) return self->Written();
        self->outgoing.resize(std::min<std::uint64_t>(self->fileLeft, 128 << 10));
        self->file.read(self->outgoing.data(), std::streamsize(self->outgoing.size()));
        self->fileLeft -= self->outgoing.size();
        if (!self->file || self->fileLeft < self->cutAt) {  // the file got shorter, or the answer is to be lost: the caller sees it cut off
            self->EndCall();
            return self->TcpLine().close();
        }
        self->WritePiece();
    });
}

// May be called more than once, or for a refused request that never became a call: isCall lets the
// counter drop only once per call.
void Connection::EndCall() {
    if (isCall) --board.callsUnderWay;
    isCall = false;
}

// Empties the buffers and the share before waiting, so an idle connection holds none of them. The
// buffer incoming is left alone, as it may already contain the start of the next request.
void Connection::Written() {
    file = {};
    outgoing = {};
    Hold(0);
    if (!isLast && !board.isStopping) return Read();
    Error ignored;
    TcpLine().socket().shutdown(asio::ip::tcp::socket::shutdown_send, ignored);
    // Drain does not renew this deadline, so a caller who keeps sending is cut off after five
    // seconds in all.
    TcpLine().expires_after(std::chrono::seconds(5));
    Drain();
}

// A caller who is still sending would lose the answer if the connection were closed now.
void Connection::Drain() {
    incoming.clear();
    // The bytes are never committed to the buffer, so each read overwrites the last one and memory
    // does not grow.
    TcpLine().async_read_some(incoming.prepare(64 << 10), [self = shared_from_this()](Error error, std::size_t) {
        if (!error) self->Drain();
    });
}

}  // namespace services
