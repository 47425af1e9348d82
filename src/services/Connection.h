// One connection to the front: its HTTP calls one after the other, until it becomes a WebSocket or ends.
// Only for .cpp files: it includes Boost.Beast.
#pragma once
#include <fstream>

#include <boost/beast/http/parser.hpp>

#include "services/Switchboard.h"

namespace services {

class Connection : public std::enable_shared_from_this<Connection> {
public:
    Connection(Switchboard&, boost::asio::ip::tcp::socket&&, std::string address, bool isLocal);
    void Start();

private:
    using Error = boost::beast::error_code;

    void Encrypt();
    void Read();
    void Refuse(Error);
    bool Hold(std::size_t bytes);
    std::size_t BodyLimit() const;
    void Handle();
    void OpenSocket(const std::string& path, const Request&, SocketLine::HttpRequest&&);

    void Write(Answer&&);
    void WritePiece();
    void EndCall();
    void Written();
    void Drain();

    core::Stream::Tcp& TcpLine() { return stream.next_layer(); }

    Switchboard& board;
    core::Stream stream;
    const std::string address;
    const bool isLocal;
    std::unique_ptr<Share> share;
    std::size_t held = 0;  // of the call under way: its body, then its answer
    bool isLast = false, isHead = false, isCall = false;
    boost::beast::flat_buffer incoming;
    std::optional<boost::beast::http::request_parser<boost::beast::http::string_body>> parser;
    std::string outgoing;
    std::ifstream file;
    std::uint64_t fileLeft = 0, cutAt = 0;
};

}  // namespace services
