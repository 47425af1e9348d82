// A movement as the content builder writes it: curves that turn, move and squash bones by name, and events that call
// methods by name. One clip serves every figure that has the bones.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

enum class ClipChannel : std::uint8_t {
    px, py, pz,  // moved from its rest, in the model's lengths
    rx, ry, rz,  // turned, in Euler degrees
    squash,      // height times s, width and depth divided by its root; the bone "eyes" changes in height alone
};

struct ClipKey {
    float time = 0, value = 0;
    bool operator==(const ClipKey&) const = default;
};

struct ClipCurve {
    std::string bone;
    ClipChannel channel = ClipChannel::px;
    std::vector<ClipKey> keys;  // at least one, in order of time
    float At(float time) const;  // smooth between keys, never beyond them
    bool operator==(const ClipCurve&) const = default;
};

struct ClipEvent {
    float time = 0;
    std::string method, text;
    bool operator==(const ClipEvent&) const = default;
};

struct ClipData {
    std::string name;
    float length = 0;  // in seconds
    bool isLoop = false;
    std::vector<ClipCurve> curves;
    std::vector<ClipEvent> events;  // in order of time

    std::string Write() const;
    static ClipData Read(std::string_view bytes);  // throws BadBytes
    bool operator==(const ClipData&) const = default;
};

}  // namespace engine
