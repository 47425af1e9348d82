/*
 * Evaluates a chain of cubic curves and converts it from and to text. PieceAt turns the progress
 * along the whole path into one curve and a position on it, which At and DirectionAt then use.
 */
#include "ui/motion/BezierPath.h"

#include <algorithm>

#include "foundation/text/String.h"

using engine::Vec3;

// Needs at least 4 points, so callers check for an empty path first. With 7 points there are 2
// pieces: progress 0.75 gives 1.5, thus piece 1 from point 3 on, with t 0.5.
BezierPath::Piece BezierPath::PieceAt(float progress) const {
    const auto pieces = (points.size() - 1) / 3;
    const float along = engine::Clamp01(progress) * float(pieces);
    // Progress 1 would give a piece after the last; the limit makes it the last one with t 1.
    const std::size_t piece = std::min(std::size_t(along), pieces - 1);
    return {&points[piece * 3], along - float(piece)};
}

Vec3 BezierPath::At(float progress) const {
    if (points.empty()) return {};
    const auto [p, t] = PieceAt(progress);
    const float s = 1 - t;
    return p[0] * (s * s * s) + p[1] * (3 * s * s * t) + p[2] * (3 * s * t * t) + p[3] * (t * t * t);
}
Vec3 BezierPath::DirectionAt(float progress) const {
    if (points.empty()) return {};
    const auto [p, t] = PieceAt(progress);
    const float s = 1 - t;
    // The derivative without its factor 3, since Unit drops the length anyway.
    return ((p[1] - p[0]) * (s * s) + (p[2] - p[1]) * (2 * s * t) + (p[3] - p[2]) * (t * t)).Unit();
}

bool ReadText(std::string_view text, BezierPath& path) {
    // Collected apart, so that a failure leaves the path unchanged.
    std::vector<Vec3> points;
    for (const std::string_view one : Service::String::Split(text, ','))
        if (!engine::ReadText(one, points.emplace_back())) return false;
    if (points.size() < 4 || points.size() % 3 != 1) return false;
    path.points = std::move(points);
    return true;
}
void WriteText(std::string& text, const BezierPath& path) {
    for (const Vec3& point : path.points) {
        if (&point != &path.points.front()) text += ", ";
        engine::WriteText(text, point);
    }
}
