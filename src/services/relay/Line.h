// A player's connection as the rooms see it: the player, and the notices that are still to be sent.
#pragma once
#include <chrono>

#include "wire/Relay.h"

namespace services::relay {

using Time = std::chrono::steady_clock::time_point;
using LineId = std::uint64_t;

class Room;

struct Line {
    LineId id = 0;
    std::string userId;
    Time heard, told;
    bool isGreeted = false, isEnding = false, isSilent = false;

    Room* room = nullptr;
    std::int32_t seat = 0;

    // Packed notices that leave when the packet under way is done.
    std::string outgoing;
    std::vector<Line*>* due = nullptr;  // lines with something to send

    void Tell(std::string_view packed) {
        if (outgoing.empty()) due->push_back(this);
        outgoing += packed;
    }
    void Tell(const wire::relay::Notice& notice) {
        if (outgoing.empty()) due->push_back(this);
        wire::Pack(outgoing, notice);
    }
};

}  // namespace services::relay
