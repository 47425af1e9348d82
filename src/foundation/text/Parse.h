// Converts texts to values for tables and settings. Unreadable texts give the fallback.
//
//     int price = Parse(cell, 0);
//     bool isOpen = Parse(cell, false);
//     Formula effects = Parse(cell, formulaToType::statdard);
//     engine::Vec3 place = PassStringToVector3("(1,2.5,0)");
#pragma once
#include "engine/Math.h"
#include "foundation/formula/Formula.h"
#include "foundation/time/DateTime.h"

namespace engine {
class Node;
}

namespace Service::String {

std::int32_t Parse(std::string_view text, std::int32_t fallback);
std::int64_t Parse(std::string_view text, std::int64_t fallback);
std::uint8_t Parse(std::string_view text, std::uint8_t fallback);
double Parse(std::string_view text, double fallback);
float Parse(std::string_view text, float fallback);
bool Parse(std::string_view text, bool fallback);
std::string Parse(std::string_view text, const std::string& fallback);
DateTime Parse(std::string_view text, const DateTime& fallback);

enum class formulaToType { statdard, json };
Formula Parse(std::string_view text, formulaToType);

// The same into a variable, with 0, false or empty as the fallback.
template <class T> void To(std::string_view text, T& out) { out = Parse(text, T{}); }
inline void To(std::string_view text, Formula& out, formulaToType type) { out = Parse(text, type); }

// "(x,y,z)"; an empty text is zero. Throws std::invalid_argument if a part isn't a number and std::out_of_range if
// parts are missing.
engine::Vec2 PassStringToVector2(std::string_view);
engine::Vec3 PassStringToVector3(std::string_view);
inline void To(std::string_view text, engine::Vec2& out) { out = PassStringToVector2(text); }
inline void To(std::string_view text, engine::Vec3& out) { out = PassStringToVector3(text); }
std::string VectorToString(engine::Vec3);

// 0 for an empty text; throws std::invalid_argument for anything but a whole number.
std::int32_t PassStringToInt(std::string_view);

// "(position)/(degrees)/(scale)", relative to the parent.
std::string TransformToString(const engine::Node&);
void StringToTransform(std::string_view, engine::Node&);

}  // namespace Service::String
