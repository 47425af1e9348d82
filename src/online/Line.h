// A line to a server. Bytes travel on a thread of their own; the frame takes what has come, in order of arrival.
#pragma once
#include <chrono>
#include <memory>
#include <optional>
#include <string>
#include <string_view>

#include "core/Fields.h"

namespace online {

// Why a line ended: nobody there, turned away at the door (the text holds the HTTP status), cut, fallen silent, or a packet
// came that cannot be read.
ENUM(LineEnd, unreachable, refused, broken, silence, unreadable)

// A packet, or the end of the line.
struct LineEvent {
    std::string text;
    std::optional<LineEnd> end;
    std::chrono::steady_clock::time_point arrived = std::chrono::steady_clock::now();
};

class Line {
public:
    virtual ~Line() = default;  // closes the line, unheard

    // What is written leaves with Flush(), or by itself after 5 ms when the frame is long. It may begin before the line stands.
    virtual void Write(std::string_view bytes) = 0;
    virtual void Flush() = 0;
    virtual std::optional<LineEvent> Take() = 0;
};

}  // namespace online
