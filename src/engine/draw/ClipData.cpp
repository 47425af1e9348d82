/*
 * Evaluates the curves of a clip and turns clips into bytes and back. Read checks what ValueAt
 * relies on, namely that each curve has keys and that their times are finite and in order.
 */
#include "engine/draw/ClipData.h"

#include <algorithm>
#include <cmath>

#include "engine/files/Bytes.h"

namespace engine {
namespace {

constexpr std::string_view mark = "clip\x01";

float Slope(const ClipKey& a, const ClipKey& b) { return (b.value - a.value) / std::max(b.time - a.time, 1e-6f); }

// The harmonic mean of the slopes beside a key, and flat where the curve turns: it never swings past a key.
float Tangent(const std::vector<ClipKey>& keys, std::size_t i) {
    if (i == 0 || i + 1 == keys.size()) return 0;
    const float before = Slope(keys[i - 1], keys[i]), after = Slope(keys[i], keys[i + 1]);
    // Slopes 1 and 3 give 2 * 1 * 3 / 4 = 1.5. Slopes of opposite sign, or a flat one, give 0,
    // which also keeps the sum from being zero in the division.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

template <class List> bool IsInOrder(const List& list) {
    // Finite times come first, because NaN would make the test of order meaningless.
    return std::ranges::all_of(list, [](const auto& entry) { return std::isfinite(entry.time); }) &&
           std::ranges::is_sorted(list, {}, [](const auto& entry) { return entry.time; });
}

}  // namespace

float ValueAt(const std::vector<ClipKey>& keys, float time) {
    if (time <= keys.front().time) return keys.front().value;
    if (time >= keys.back().time) return keys.back().value;
    // The first key later than time. The two returns above guarantee a key on either side, so span
    // is above zero even where other keys share a time.
    const std::size_t next = std::ranges::upper_bound(keys, time, {}, &ClipKey::time) - keys.begin();
    const ClipKey &a = keys[next - 1], &b = keys[next];
    const float span = b.time - a.time, t = (time - a.time) / span, t2 = t * t, t3 = t2 * t;
    // A cubic Hermite curve. With only the keys (0, 0) and (1, 10) both tangents are 0, and time
    // 0.25 gives 10 * 0.15625 = 1.5625.
    return a.value * (2 * t3 - 3 * t2 + 1) + Tangent(keys, next - 1) * span * (t3 - 2 * t2 + t) +
           b.value * (3 * t2 - 2 * t3) + Tangent(keys, next) * span * (t3 - t2);
}

// Read takes the fields in exactly this order, so both must change together.
std::string ClipData::Write() const {
    ByteWriter out;
    out.bytes = mark;
    out.Text(name);
    out.Put(length);
    out.Put(std::uint8_t(isLoop));
    out.Put(std::uint32_t(curves.size()));
    for (const ClipCurve& curve : curves) {
        out.Text(curve.bone);
        out.Put(curve.channel);
        out.List(curve.keys);
    }
    out.Put(std::uint32_t(events.size()));
    for (const ClipEvent& event : events) {
        out.Put(event.time);
        out.Text(event.method);
        out.Text(event.text);
    }
    return std::move(out.bytes);
}

ClipData ClipData::Read(std::string_view bytes) {
    ByteReader in(bytes);
    in.Expect(mark);
    ClipData clip;
    clip.name = in.Text();
    clip.length = in.Get<float>();
    clip.isLoop = in.Get<std::uint8_t>() != 0;
    // Written as a negation so that NaN is refused as well.
    if (!(clip.length >= 0 && clip.length < 1e6f)) throw BadBytes("clip without a length");
    clip.curves.resize(in.Count(9));
    for (ClipCurve& curve : clip.curves) {
        curve.bone = in.Text();
        const auto channel = in.Get<std::uint8_t>();
        if (channel >= std::uint8_t(ClipChannel::count)) throw BadBytes("unknown channel");
        curve.channel = ClipChannel(channel);
        curve.keys = in.List<ClipKey>();
        if (curve.keys.empty() || !IsInOrder(curve.keys)) throw BadBytes("keys out of order");
    }
    clip.events.resize(in.Count(12));
    for (ClipEvent& event : clip.events) {
        event.time = in.Get<float>();
        event.method = in.Text();
        event.text = in.Text();
    }
    if (!IsInOrder(clip.events)) throw BadBytes("events out of order");
    return clip;
}

}  // namespace engine
