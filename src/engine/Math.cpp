/*
 * Does the longer calculations for rotations and matrices, and turns numbers, rotations and
 * colours into text and back. Rotations are unit quaternions; degrees appear only at the edges, in
 * Euler(), FromEuler(), About() and the text forms. Products of rotations or matrices apply the
 * right-hand one first. The readers return false for text that doesn't fit completely, and the
 * writers append to the string they are given.
 */
#include "engine/Math.h"

#include <charconv>

#include "engine/widgets/Paint.h"

namespace engine {
namespace {

constexpr float degree = pi / 180;

// Turns radians into degrees from 0 up to but not including 360: -30 degrees become 330.
float Positive(float radians) {
    const float d = std::fmod(radians / degree, 360.f);
    const float up = d < 0 ? d + 360 : d;
    // A tiny negative angle plus 360 rounds to exactly 360 in a float, which must read as 0.
    return up >= 360 ? 0 : up;
}

// Makes a rotation from three unit axes at right angles, the columns of its matrix. It first works
// out a component that is surely not small and divides by it, hence the four cases. Without a turn
// the trace is 3, s is 4 and w is 1. A half turn about x has trace -1, so the second case applies
// and gives x = 1.
Quat FromAxes(Vec3 x, Vec3 y, Vec3 z) {
    const float trace = x.x + y.y + z.z;
    if (trace > 0) {
        const float s = std::sqrt(trace + 1) * 2;
        return {(y.z - z.y) / s, (z.x - x.z) / s, (x.y - y.x) / s, s / 4};
    }
    if (x.x > y.y && x.x > z.z) {
        const float s = std::sqrt(1 + x.x - y.y - z.z) * 2;
        return {s / 4, (y.x + x.y) / s, (z.x + x.z) / s, (y.z - z.y) / s};
    }
    if (y.y > z.z) {
        const float s = std::sqrt(1 + y.y - x.x - z.z) * 2;
        return {(y.x + x.y) / s, s / 4, (z.y + y.z) / s, (z.x - x.z) / s};
    }
    const float s = std::sqrt(1 + z.z - x.x - y.y) * 2;
    return {(z.x + x.z) / s, (z.y + y.z) / s, s / 4, (x.y - y.x) / s};
}

}  // namespace

Quat Quat::operator*(Quat o) const {
    return {w * o.x + x * o.w + y * o.z - z * o.y, w * o.y - x * o.z + y * o.w + z * o.x, w * o.z + x * o.y - y * o.x + z * o.w,
            w * o.w - x * o.x - y * o.y - z * o.z};
}
// Same result as q * v * inverse of q with fewer multiplications, for unit length only. A quarter
// turn about y, (0, 0.707, 0, 0.707), takes (0, 0, 1) to (1, 0, 0): t is (1.414, 0, 0), and the
// last term cancels the old z.
Vec3 Quat::operator*(Vec3 v) const {
    const Vec3 u{x, y, z};
    const Vec3 t = Cross(u, v) * 2;
    return v + t * w + Cross(u, t);
}

// Reads pitch and yaw from where +z ends up. Looking up is a negative pitch, so 30 degrees up
// reads as 330.
Vec3 Quat::Euler() const {
    const Vec3 ahead = *this * Vec3{0, 0, 1};
    const float level = std::hypot(ahead.x, ahead.z), pitch = Positive(std::atan2(-ahead.y, level));
    // Here ahead has no usable heading and yaw and roll turn about the same line, so the yaw comes
    // from the x axis instead.
    if (level < 1e-4f)  // looking straight up or down: the roll is read as yaw
        return {pitch, Positive(std::atan2(2 * (w * y - x * z), 1 - 2 * (y * y + z * z))), 0};
    return {pitch, Positive(std::atan2(ahead.x, ahead.z)), Positive(std::atan2(2 * (w * z + x * y), 1 - 2 * (x * x + z * z)))};
}
Quat Quat::FromEuler(Vec3 d) { return About({0, 1, 0}, d.y) * About({1, 0, 0}, d.x) * About({0, 0, 1}, d.z); }

Quat Quat::About(Vec3 axis, float degrees) {
    const Vec3 a = axis.Unit() * std::sin(degrees * degree / 2);
    return {a.x, a.y, a.z, std::cos(degrees * degree / 2)};
}

Quat Quat::Look(Vec3 forward, Vec3 up) {
    const Vec3 z = forward.Unit();
    // A zero forward gives zero here, and no rotation is returned.
    if (z == Vec3{}) return {};
    Vec3 x = Cross(up, z).Unit();
    // Forward is parallel to up, so their cross product is zero and another up is needed. For
    // straight up or down, the sign chosen makes x come out as (1, 0, 0) both times.
    if (x == Vec3{}) x = Cross(Vec3{0, 0, z.y > 0 ? -1.f : 1.f}, z).Unit();
    return FromAxes(x, Cross(z, x), z);
}

Quat Slerp(Quat a, Quat b, float t) {
    float cosine = a.x * b.x + a.y * b.y + a.z * b.z + a.w * b.w;
    // q and -q are the same rotation; flipping one makes the turn take the shorter way.
    if (cosine < 0) {
        b = {-b.x, -b.y, -b.z, -b.w};
        cosine = -cosine;
    }
    float from = 1 - t, to = t;
    // Nearly equal rotations keep the plain linear weights, because the sine below would be close
    // to 0. Otherwise, an angle of 60 degrees at t = 0.5 gives both weights 0.5 / 0.866 = 0.577.
    if (cosine < 0.9995f) {
        const float angle = std::acos(cosine), s = std::sin(angle);
        from = std::sin((1 - t) * angle) / s;
        to = std::sin(t * angle) / s;
    }
    const Quat q{a.x * from + b.x * to, a.y * from + b.y * to, a.z * from + b.z * to, a.w * from + b.w * to};
    const float l = std::sqrt(q.x * q.x + q.y * q.y + q.z * q.z + q.w * q.w);
    return {q.x / l, q.y / l, q.z / l, q.w / l};
}

Mat4 Mat4::operator*(const Mat4& o) const {
    Mat4 r;
    for (int c = 0; c < 4; ++c)
        for (int i = 0; i < 4; ++i)
            r.m[c * 4 + i] = m[i] * o.m[c * 4] + m[4 + i] * o.m[c * 4 + 1] + m[8 + i] * o.m[c * 4 + 2] + m[12 + i] * o.m[c * 4 + 3];
    return r;
}
Vec3 Mat4::Direction(Vec3 d) const {
    return {m[0] * d.x + m[4] * d.y + m[8] * d.z, m[1] * d.x + m[5] * d.y + m[9] * d.z, m[2] * d.x + m[6] * d.y + m[10] * d.z};
}
Vec3 Mat4::Point(Vec3 p) const { return Direction(p) + Position(); }
// w comes from the bottom row, and the caller divides by it. With a Perspective() matrix it is the
// point's z.
Vec4 Mat4::Project(Vec3 p) const {
    const Vec3 v = Point(p);
    return {v.x, v.y, v.z, m[3] * p.x + m[7] * p.y + m[11] * p.z + m[15]};
}

Mat4 Mat4::Inverse() const {
    float inv[16];
    // The determinant of the 3 by 3 numbers left without this row and column.
    const auto minor = [&](int row, int column) {
        float s[9];
        int n = 0;
        for (int c = 0; c < 4; ++c)
            for (int r = 0; r < 4; ++r)
                if (c != column && r != row) s[n++] = m[c * 4 + r];
        return s[0] * (s[4] * s[8] - s[5] * s[7]) - s[1] * (s[3] * s[8] - s[5] * s[6]) + s[2] * (s[3] * s[7] - s[4] * s[6]);
    };
    for (int c = 0; c < 4; ++c)
        for (int r = 0; r < 4; ++r) inv[r * 4 + c] = ((c + r) % 2 ? -1 : 1) * minor(r, c);
    const float det = m[0] * inv[0] + m[1] * inv[4] + m[2] * inv[8] + m[3] * inv[12];
    Mat4 result;
    // Returns the identity then. The determinant grows with the product of the three scales, so
    // one zero is enough.
    if (std::abs(det) < 1e-30f) return result;  // a node with scale 0 has no inverse
    for (int i = 0; i < 16; ++i) result.m[i] = inv[i] / det;
    return result;
}

// Scales, then rotates, then moves: the first three columns are the turned axes times their
// scales, the last is the position.
Mat4 Mat4::Place(Vec3 p, Quat q, Vec3 s) {
    const Vec3 x = q * Vec3{s.x, 0, 0}, y = q * Vec3{0, s.y, 0}, z = q * Vec3{0, 0, s.z};
    return {{x.x, x.y, x.z, 0, y.x, y.y, y.z, 0, z.x, z.y, z.z, 0, p.x, p.y, p.z, 1}};
}
// The angle is the full vertical one: at 90 degrees f is 1, and a point with y = z lies on the
// upper edge. With near 1 and far 3 the depth terms are 2 and -3: z = 1 gives -1 / 1 = -1, and z =
// 3 gives 3 / 3 = 1.
Mat4 Mat4::Perspective(float fieldOfView, float aspect, float near, float far) {
    const float f = 1 / std::tan(fieldOfView * degree / 2);
    return {{f / aspect, 0, 0, 0, 0, f, 0, 0, 0, 0, (far + near) / (far - near), 1, 0, 0, -2 * far * near / (far - near), 0}};
}
// Takes half sizes, so x = w lands on 1. Nothing depends on distance, and w stays 1.
Mat4 Mat4::Orthographic(float w, float h, float near, float far) {
    return {{1 / w, 0, 0, 0, 0, 1 / h, 0, 0, 0, 0, 2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1}};
}

// Reads exactly count numbers, with spaces or commas between them; anything left over fails. On
// failure, the numbers before the bad one are already in the target.
bool ReadNumbers(std::string_view text, float* to, int count) {
    const char *p = text.data(), *end = p + text.size();
    const auto skip = [&] {
        while (p < end && (*p == ' ' || *p == ',')) ++p;
    };
    for (int i = 0; i < count; ++i) {
        skip();
        const auto [next, error] = std::from_chars(p, end, to[i]);
        // from_chars() also accepts "inf" and "nan", which are refused here.
        if (error != std::errc{} || !std::isfinite(to[i])) return false;
        p = next;
    }
    skip();
    return p == end;
}
void WriteNumbers(std::string& text, const float* from, int count) {
    for (int i = 0; i < count; ++i) {
        char buffer[32];
        if (i) text += ' ';
        // to_chars() writes the shortest text that reads back as the same float.
        text.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, from[i] + 0.f).ptr);  // no -0
    }
}

bool ReadText(std::string_view text, Quat& q) {
    Vec3 degrees;
    // Read into a local first, so q stays as it was on failure.
    if (!ReadNumbers(text, &degrees.x, 3)) return false;
    q = Quat::FromEuler(degrees);
    return true;
}
void WriteText(std::string& text, const Quat& q) {
    const Vec3 degrees = q.Euler();
    WriteNumbers(text, &degrees.x, 3);
}

bool ReadText(std::string_view text, Color& color) {
    if (!text.starts_with('#')) return ReadPaintName(text, color);
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return false;
    float parts[4] = {0, 0, 0, 1};
    // i is 1, 3, 5 and perhaps 7, so i / 2 is the part's index. "#ff8000" gives 1, 0.502 and 0,
    // and alpha keeps its 1.
    for (std::size_t i = 1; i < text.size(); i += 2) {
        unsigned part = 0;
        const char* end = text.data() + i + 2;
        // Both characters must be hex digits: with "f?" reading stops after the first. The colour
        // isn't touched until all parts are read.
        if (std::from_chars(end - 2, end, part, 16).ptr != end) return false;
        parts[i / 2] = float(part) / 255;
    }
    color = {parts[0], parts[1], parts[2], parts[3]};
    return true;
}
void WriteText(std::string& text, const Color& color) {
    text += '#';
    for (const float part : {color.r, color.g, color.b, color.a}) {
        // Out-of-range parts are clamped, so two digits are enough: 1.5 becomes "ff", and 0.5
        // gives 127.5, rounded to 128, "80".
        const int value = int(std::lround(Clamp01(part) * 255));
        for (const int digit : {value / 16, value % 16}) text += "0123456789abcdef"[digit];
    }
}

}  // namespace engine
