// Vectors, rotations, matrices and colours. x is right, y up, z away from the viewer; a figure looks along +z.
#pragma once
#include <algorithm>
#include <cmath>
#include <cstdint>

#include "core/Fields.h"

namespace engine {

inline constexpr float pi = 3.14159265358979f;

struct Vec2 {
    float x = 0, y = 0;
    Vec2 operator+(Vec2 o) const { return {x + o.x, y + o.y}; }
    Vec2 operator-(Vec2 o) const { return {x - o.x, y - o.y}; }
    Vec2 operator*(float s) const { return {x * s, y * s}; }
    Vec2 operator*(Vec2 o) const { return {x * o.x, y * o.y}; }
    bool operator==(const Vec2&) const = default;
    float Length() const { return std::sqrt(x * x + y * y); }
};

struct Vec3 {
    float x = 0, y = 0, z = 0;
    Vec3 operator+(Vec3 o) const { return {x + o.x, y + o.y, z + o.z}; }
    Vec3 operator-(Vec3 o) const { return {x - o.x, y - o.y, z - o.z}; }
    Vec3 operator-() const { return {-x, -y, -z}; }
    Vec3 operator*(float s) const { return {x * s, y * s, z * s}; }
    Vec3 operator*(Vec3 o) const { return {x * o.x, y * o.y, z * o.z}; }
    Vec3& operator+=(Vec3 o) { return *this = *this + o; }
    bool operator==(const Vec3&) const = default;
    float Length() const { return std::sqrt(x * x + y * y + z * z); }
    Vec3 Unit() const {
        const float l = Length();
        return l > 1e-12f ? *this * (1 / l) : Vec3{};
    }
};
inline float Dot(Vec3 a, Vec3 b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
inline Vec3 Cross(Vec3 a, Vec3 b) { return {a.y * b.z - a.z * b.y, a.z * b.x - a.x * b.z, a.x * b.y - a.y * b.x}; }
inline Vec3 Mix(Vec3 a, Vec3 b, float t) { return a + (b - a) * t; }
inline float Distance(Vec3 a, Vec3 b) { return (a - b).Length(); }

struct Vec4 {
    float x = 0, y = 0, z = 0, w = 0;
    bool operator==(const Vec4&) const = default;
};

struct Rect {
    float x = 0, y = 0, width = 0, height = 0;
    bool operator==(const Rect&) const = default;
    bool Contains(Vec2 p) const { return p.x >= x && p.y >= y && p.x < x + width && p.y < y + height; }
};

struct Color {
    float r = 1, g = 1, b = 1, a = 1;
    bool operator==(const Color&) const = default;
    Color operator*(Color o) const { return {r * o.r, g * o.g, b * o.b, a * o.a}; }
};
inline Color Mix(Color a, Color b, float t) {
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

// A rotation. Euler degrees (x, y, z) mean: yaw about y, then pitch about its own x, then roll about its own z.
struct Quat {
    float x = 0, y = 0, z = 0, w = 1;
    bool operator==(const Quat&) const = default;
    Quat operator*(Quat o) const;
    Vec3 operator*(Vec3 v) const;
    Quat Inverse() const { return {-x, -y, -z, w}; }
    Vec3 Euler() const;  // each in [0, 360)
    static Quat FromEuler(Vec3 degrees);
    static Quat About(Vec3 axis, float degrees);
    static Quat Look(Vec3 forward, Vec3 up = {0, 1, 0});  // a zero direction gives no rotation
};
Quat Slerp(Quat a, Quat b, float t);

// Column-major, as the graphics card wants it: m[column * 4 + row].
struct Mat4 {
    float m[16] = {1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1};
    bool operator==(const Mat4&) const = default;
    Mat4 operator*(const Mat4& o) const;
    Vec3 Point(Vec3 p) const;       // with translation, without perspective
    Vec3 Direction(Vec3 d) const;   // without translation
    Vec4 Project(Vec3 p) const;     // all four components
    Vec3 Position() const { return {m[12], m[13], m[14]}; }
    Mat4 Inverse() const;
    static Mat4 Place(Vec3 position, Quat rotation, Vec3 scale);
    static Mat4 Perspective(float fieldOfView, float aspect, float near, float far);  // looks along +z, depth -1..1
    static Mat4 Orthographic(float halfWidth, float halfHeight, float near, float far);
};

inline float Clamp01(float v) { return std::clamp(v, 0.f, 1.f); }
inline float Mix(float a, float b, float t) { return a + (b - a) * t; }

// As text: vectors "1 0.5 2", rectangles "x y width height", rotations as Euler degrees, colours "#rrggbb" or "#rrggbbaa".
bool ReadNumbers(std::string_view text, float* to, int count);
void WriteNumbers(std::string& text, const float* from, int count);
bool ReadText(std::string_view, Quat&);
bool ReadText(std::string_view, Color&);
void WriteText(std::string&, const Quat&);
void WriteText(std::string&, const Color&);
template <class V>
bool ReadText(std::string_view text, V& v) {
    return ReadNumbers(text, reinterpret_cast<float*>(&v), sizeof(V) / sizeof(float));
}
template <class V>
void WriteText(std::string& text, const V& v) {
    WriteNumbers(text, reinterpret_cast<const float*>(&v), sizeof(V) / sizeof(float));
}

// Makes a type a field whose text is read and written by ReadText() and WriteText().
template <class V> struct TextLeaf {
    static constexpr core::TextForm text{
        [](void* v, std::string_view from) { return ReadText(from, *static_cast<V*>(v)); },
        [](const void* v, std::string& to) { WriteText(to, *static_cast<const V*>(v)); },
        [](void* to, const void* from) { *static_cast<V*>(to) = *static_cast<const V*>(from); },
    };
    static constexpr core::Type Make() {
        return {.kind = core::Kind::custom, .size = sizeof(V), .name = core::TypeName<V>(), .text = &text};
    }
};

}  // namespace engine

namespace core {
template <> struct TypeOf<engine::Vec2> : engine::TextLeaf<engine::Vec2> {};
template <> struct TypeOf<engine::Vec3> : engine::TextLeaf<engine::Vec3> {};
template <> struct TypeOf<engine::Vec4> : engine::TextLeaf<engine::Vec4> {};
template <> struct TypeOf<engine::Rect> : engine::TextLeaf<engine::Rect> {};
template <> struct TypeOf<engine::Quat> : engine::TextLeaf<engine::Quat> {};
template <> struct TypeOf<engine::Color> : engine::TextLeaf<engine::Color> {};
}  // namespace core
