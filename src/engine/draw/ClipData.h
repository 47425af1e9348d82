// A movement as the content builder writes it: curves that move bones or nodes by name, and events that call methods by
// name. One clip serves every figure that has the bones.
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
    // The scale; then, for nodes only, the alpha, colour and size of what the node shows.
    sx, sy, sz, alpha, red, green, blue, width, height,
    active,      // 0 or 1
    count
};
// As recipes write them, in this order.
inline constexpr std::string_view clipChannelNames[] = {"px", "py", "pz", "rx", "ry", "rz", "sq", "sx", "sy", "sz",
                                                        "alpha", "red", "green", "blue", "width", "height", "active"};
static_assert(std::size(clipChannelNames) == std::size_t(ClipChannel::count));

struct ClipKey {
    float time = 0, value = 0;
    bool operator==(const ClipKey&) const = default;
};

// Smooth between keys, never beyond them. There must be one.
float ValueAt(const std::vector<ClipKey>& keys, float time);

struct ClipCurve {
    std::string bone;  // or node: the first of that name below the animated one, which itself is "."
    ClipChannel channel = ClipChannel::px;
    std::vector<ClipKey> keys;  // at least one, in order of time
    float At(float time) const { return ValueAt(keys, time); }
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
