/*
 * Runs a connection as a chain of callbacks: resolve the host, connect, and, if the address has a
 * fingerprint, do the TLS handshake and compare certificates. A step that fails reports through
 * done and starts no further step.
 */
#include "online/Connect.h"

#include <boost/asio/ssl/context.hpp>
#include <openssl/x509.h>

#include "core/Digest.h"

namespace online {

using Error = boost::beast::error_code;

namespace {

// Gives the SHA-256 of the peer's certificate as hex, or an empty string if it sent none. OpenSSL
// hands out the certificate with a reference of its own, hence X509_free, which ignores null.
std::string FingerprintOf(SSL* line) {
    X509* certificate = SSL_get_peer_certificate(line);
    core::Digest digest{};
    if (certificate) X509_digest(certificate, EVP_sha256(), digest.data(), nullptr);
    X509_free(certificate);
    return certificate ? core::Hex(digest) : std::string();
}

}  // namespace

void Connect(core::Stream& stream, boost::asio::ip::tcp::resolver& resolver, boost::asio::ssl::context& tls, const ServerAddress& address,
             Connected done) {
    resolver.async_resolve(address.host, std::to_string(address.port), [&, done = std::move(done)](Error error, const auto& found) {
        if (error) return done(LineEnd::unreachable, {});
        stream.next_layer().async_connect(found, [&, done](Error error, const auto&) {
            if (error) return done(LineEnd::unreachable, {});
            stream.next_layer().socket().set_option(boost::asio::ip::tcp::no_delay(true), error);
            if (address.fingerprint.empty()) return done({}, {});
            auto& encrypted = stream.Encrypt(tls);
            encrypted.async_handshake(boost::asio::ssl::stream_base::client, [&, done](Error error) {
                if (error) return done(LineEnd::unreachable, {});
                // A missing certificate gives an empty string, which cannot match: empty
                // fingerprints have returned above.
                if (FingerprintOf(encrypted.native_handle()) != address.fingerprint)
                    return done(LineEnd::refused, "another server's certificate");
                done({}, {});
            });
        });
    });
}

}  // namespace online
