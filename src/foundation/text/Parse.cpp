/*
 * Converts table and settings texts to typed values and back. The Parse overloads are chosen by
 * the type of the fallback and return it when the text can't be read. The functions for vectors,
 * whole numbers and transforms are strict instead: they accept an empty text as zero and throw for
 * a bad one. Vectors go through ReadFloats, and a transform is three vectors joined by slashes.
 */
#include "foundation/text/Parse.h"

#include <stdexcept>

#include "engine/Node.h"
#include "foundation/text/Crop.h"
#include "foundation/text/String.h"

namespace Service::String {
namespace {

std::vector<float> ReadFloats(std::string_view text, std::size_t count) {
    // Kept in a variable because the parts are views into it. Without brackets strCropValue logs
    // an error and returns the whole text, so "1,2" can still be read.
    const std::string inside = strCropValue(text, "(", ")");
    const std::vector<std::string_view> parts = Split(inside, ',');
    // Only too few parts are an error; further ones are ignored, so "(1,2,3)" read as a Vec2 gives
    // 1 and 2.
    if (parts.size() < count) throw std::out_of_range("a vector has too few parts: " + std::string(text));
    std::vector<float> values;
    for (std::size_t i = 0; i < count; ++i) {
        const auto number = core::ReadNumber(parts[i]);
        if (!number) throw std::invalid_argument("a part of a vector is not a number: " + std::string(text));
        values.push_back(float(*number));
    }
    return values;
}

}  // namespace

std::int32_t Parse(std::string_view text, std::int32_t fallback) { return core::ReadWhole<std::int32_t>(text).value_or(fallback); }
std::int64_t Parse(std::string_view text, std::int64_t fallback) { return core::ReadWhole<std::int64_t>(text).value_or(fallback); }
std::uint8_t Parse(std::string_view text, std::uint8_t fallback) { return core::ReadWhole<std::uint8_t>(text).value_or(fallback); }
double Parse(std::string_view text, double fallback) { return ReadGroupedNumber(text).value_or(fallback); }
// The number is read as a double and then narrowed, so it can lose digits.
float Parse(std::string_view text, float fallback) { return float(ReadGroupedNumber(text).value_or(fallback)); }
bool Parse(std::string_view text, bool fallback) { return core::ReadFlag(text).value_or(fallback); }
// The fallback must be a std::string: a bare literal converts to bool more readily and would
// choose that overload.
std::string Parse(std::string_view text, const std::string& fallback) { return text.empty() ? fallback : std::string(text); }
DateTime Parse(std::string_view text, const DateTime& fallback) { return DateTime::Read(text).value_or(fallback); }
Formula Parse(std::string_view text, formulaToType type) {
    return type == formulaToType::json ? Formula::JsonToFormula(text) : Formula::TextSetup(text);
}

engine::Vec2 PassStringToVector2(std::string_view text) {
    // An empty text would otherwise split into one part and throw for having too few.
    if (text.empty()) return {};
    const std::vector<float> v = ReadFloats(text, 2);
    return {v[0], v[1]};
}
engine::Vec3 PassStringToVector3(std::string_view text) {
    if (text.empty()) return {};
    const std::vector<float> v = ReadFloats(text, 3);
    return {v[0], v[1], v[2]};
}
std::string VectorToString(engine::Vec3 v) {
    // Uses the brackets and commas that ReadFloats expects, so PassStringToVector3 can read the
    // result.
    return "(" + core::NumberText(v.x) + "," + core::NumberText(v.y) + "," + core::NumberText(v.z) + ")";
}

std::int32_t PassStringToInt(std::string_view text) {
    if (text.empty()) return 0;
    // Unlike Parse, a bad text can't pass unnoticed as a default value.
    if (const auto whole = core::ReadWhole<std::int32_t>(text)) return *whole;
    throw std::invalid_argument("not a whole number: " + std::string(text));
}

std::string TransformToString(const engine::Node& node) {
    return VectorToString(node.GetLocalPosition()) + "/" + VectorToString(node.GetLocalEuler()) + "/" +
           VectorToString(node.GetLocalScale());
}
void StringToTransform(std::string_view text, engine::Node& node) {
    const std::vector<std::string_view> parts = Split(text, '/');
    if (parts.size() < 3) throw std::out_of_range("a place has too few parts: " + std::string(text));
    // All three are read before the node is touched, so a text that throws leaves it unchanged. An
    // empty part is zero: "(0,1,0)//(1,1,1)" means no rotation, but an empty last part means a
    // scale of zero.
    const engine::Vec3 position = PassStringToVector3(parts[0]), degrees = PassStringToVector3(parts[1]),
                       scale = PassStringToVector3(parts[2]);
    node.SetLocalPosition(position);
    node.SetLocalEuler(degrees);
    node.SetLocalScale(scale);
}

}  // namespace Service::String
