// A connection to a server. Another thread sends and receives; the frame takes what has arrived, in order.
#pragma once
#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/Fields.h"

namespace online {

// Why a connection ended: no server there, refused (the text holds the HTTP status), broken, silent for too long, or an unreadable packet.
ENUM(LineEnd, unreachable, refused, broken, silence, unreadable)

// A packet, or the end of the connection.
struct LineEvent {
    std::string text;
    std::optional<LineEnd> end;
    std::chrono::steady_clock::time_point arrived = std::chrono::steady_clock::now();
};

class Line {
public:
    virtual ~Line() = default;  // closes the connection, without an event

    // Written data leaves with Flush(), or by itself after 5 ms when the frame is long. The connection need not be open yet.
    virtual void Write(std::string_view bytes) = 0;
    virtual void Flush() = 0;
    virtual std::optional<LineEvent> Take() = 0;
};

}  // namespace online
