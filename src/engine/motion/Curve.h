// How a movement runs from its beginning (0) to its end (1): by name, or through points.
//
//     Curve("backOut")                   // swings a little past the end and comes back
//     Curve("0 0, 0.3 1.2, 1 1")         // time and value of each point, smooth between them
//
// Names: linear, in, out, inOut, backIn, backOut, bounceOut, elasticOut.
#pragma once
#include <string>
#include <string_view>

#include "engine/Math.h"
#include "engine/draw/ClipData.h"

namespace engine {

class Curve;
bool ReadText(std::string_view, Curve&);
void WriteText(std::string&, const Curve&);

ENUM(Ease, linear, in, out, inOut, backIn, backOut, bounceOut, elasticOut)

class Curve {
public:
    Curve() = default;
    Curve(Ease e) : ease(e) {}
    explicit Curve(std::vector<ClipKey> k) : keys(std::move(k)) {}
    explicit Curve(std::string_view text) { ReadText(text, *this); }

    float At(float t) const;

    friend bool ReadText(std::string_view, Curve&);  // false, and nothing changes, when it is neither a name nor points in order
    friend void WriteText(std::string&, const Curve&);
    bool operator==(const Curve&) const = default;

private:
    Ease ease = Ease::linear;
    std::vector<ClipKey> keys;  // none: as the name says
};

}  // namespace engine

namespace core {
template <> struct TypeOf<engine::Curve> : engine::TextLeaf<engine::Curve> {};
}  // namespace core
