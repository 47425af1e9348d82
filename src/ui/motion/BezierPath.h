// A smooth path through space, made of connected cubic curves. Each begins where the last one ends, so n curves have
// 3n + 1 points.
//
//     BezierPath("0 0 0, 0 100 0, 200 100 0, 200 0 0")
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

class BezierPath;
bool ReadText(std::string_view, BezierPath&);
void WriteText(std::string&, const BezierPath&);

class BezierPath {
public:
    BezierPath() = default;
    explicit BezierPath(std::string_view text) { ReadText(text, *this); }

    explicit operator bool() const { return !points.empty(); }
    engine::Vec3 At(float progress) const;         // 0 is its beginning, 1 its end
    engine::Vec3 DirectionAt(float progress) const;  // of length 1

    friend bool ReadText(std::string_view, BezierPath&);  // false, with nothing changed, for a wrong number of points
    friend void WriteText(std::string&, const BezierPath&);

private:
    struct Piece {
        const engine::Vec3* points;
        float t;
    };
    Piece PieceAt(float progress) const;
    std::vector<engine::Vec3> points;
};

namespace core {
template <> struct TypeOf<BezierPath> : engine::TextLeaf<BezierPath> {};
}  // namespace core
