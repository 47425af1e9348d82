/*
 * Evaluates a curve and converts it from and to text. The key points decide which kind it is:
 * without any, At() uses the named ease, otherwise it reads the value from the keys. ReadText()
 * tries the names first and then the points.
 */
#include "engine/motion/Curve.h"

namespace engine {
namespace {

// Four parabolas of the same steepness, which meet at 1. The second has its lowest point, 0.75, at
// 1.5 / 2.75 and is back at 1 at 2 / 2.75, as 7.5625 * (0.5 / 2.75)² is 0.25.
float Bounce(float t) {
    constexpr float strength = 7.5625f;
    if (t < 1 / 2.75f) return strength * t * t;
    if (t < 2 / 2.75f) {
        t -= 1.5f / 2.75f;
        return strength * t * t + 0.75f;
    }
    if (t < 2.5f / 2.75f) {
        t -= 2.25f / 2.75f;
        return strength * t * t + 0.9375f;
    }
    t -= 2.625f / 2.75f;
    return strength * t * t + 0.984375f;
}

float At(Ease ease, float t) {
    constexpr float swing = 1.70158f;  // a tenth beyond the end
    const float left = 1 - t;
    switch (ease) {
        case Ease::linear: return t;
        case Ease::in: return t * t * t;
        case Ease::out: return 1 - left * left * left;
        case Ease::inOut: return t * t * (3 - 2 * t);
        case Ease::backIn: return t * t * ((swing + 1) * t - swing);
        case Ease::backOut: return 1 - left * left * ((swing + 1) * left - swing);
        case Ease::bounceOut: return Bounce(t);
        // The ends are fixed because the formula gives about 1.0005 at t = 1.
        case Ease::elasticOut: return t <= 0 ? 0 : t >= 1 ? 1 : 1 + std::exp2(-10 * t) * std::sin((t * 10 - 0.75f) * 2 * pi / 3);
    }
    return t;
}

std::optional<std::vector<ClipKey>> ReadKeys(std::string_view text) {
    std::vector<ClipKey> keys;
    while (!text.empty()) {
        const std::size_t comma = std::min(text.find(','), text.size());
        float key[2];
        // Each point needs two numbers and a later time than the one before; otherwise the whole
        // text is refused.
        if (!ReadNumbers(text.substr(0, comma), key, 2) || (!keys.empty() && key[0] <= keys.back().time)) return {};
        keys.push_back({key[0], key[1]});
        // The last point has no comma behind it, so the prefix is limited to what is left.
        text.remove_prefix(std::min(comma + 1, text.size()));
    }
    return keys;
}

}  // namespace

float Curve::At(float t) const { return keys.empty() ? engine::At(ease, t) : ValueAt(keys, t); }

bool ReadText(std::string_view text, Curve& curve) {
    if (const auto named = core::ValueOf<Ease>(text)) {
        curve = *named;
        return true;
    }
    auto keys = ReadKeys(text);
    if (!keys || keys->empty()) return false;
    curve = Curve(std::move(*keys));
    return true;
}

void WriteText(std::string& text, const Curve& curve) {
    if (curve.keys.empty()) text += core::NameOf(curve.ease);
    for (std::size_t i = 0; i < curve.keys.size(); ++i) {
        if (i) text += ", ";
        // Reads two floats from `time` on, so the value must directly follow it in ClipKey.
        WriteNumbers(text, &curve.keys[i].time, 2);
    }
}

}  // namespace engine
