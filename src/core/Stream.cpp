/*
 * Passes reads and writes to the TLS stream once Encrypt has made one, and straight to the TCP
 * stream until then.
 */
#include "core/Stream.h"

namespace core {

void Stream::Read(const Pieces<boost::asio::mutable_buffer>& pieces, Moved done) {
    tls ? tls->async_read_some(pieces, std::move(done)) : tcp->async_read_some(pieces, std::move(done));
}

void Stream::Write(const Pieces<boost::asio::const_buffer>& pieces, Moved done) {
    tls ? tls->async_write_some(pieces, std::move(done)) : tcp->async_write_some(pieces, std::move(done));
}

void Stream::Teardown(boost::beast::role_type role, Closed done) {
    // Closes the plain socket, even on an encrypted connection.
    boost::beast::websocket::async_teardown(role, tcp->socket(), std::move(done));
}

}  // namespace core
