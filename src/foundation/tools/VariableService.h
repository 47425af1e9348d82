// Shortcuts for common conversions, waits and copies.
//
//     VariableService::ToInt("12");
//     VariableService::Wait(0.5f, [this] { Close(); });
//     VariableService::Create(sparkTemplate, node, 2);   // gone after 2 seconds
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include <stdexcept>

#include "foundation/scene/GameObj.h"
#include "foundation/text/CommaList.h"
#include "foundation/text/Parse.h"
#include "foundation/time/Timmer.h"
#include "foundation/tools/Loop.h"

// A set of static functions without state: each one hands its arguments to the foundation, core or
// engine function that does the work. Readers of numbers, flags and vectors turn a bad text into a
// default, while readers of JSON let the error out.
struct VariableService {
    // Tests for emptiness only, so a text of blanks counts as not null.
    static bool notnull(std::string_view text) { return !text.empty(); }

    // Unreadable texts give 0, false, the fallback or the zero vector.
    static std::int32_t ToInt(std::string_view text) { return Service::String::Parse(text, 0); }
    // The fallback is written as std::int64_t{} because a plain 0 would be an int.
    static std::int64_t ToLong(std::string_view text) { return Service::String::Parse(text, std::int64_t{}); }
    static float ToFloat(std::string_view text) { return Service::String::Parse(text, 0.f); }
    static double ToDouble(std::string_view text) { return Service::String::Parse(text, 0.); }
    static bool ToBool(std::string_view text) { return Service::String::Parse(text, false); }
    template <core::NamedEnum E> static E ToEnum(std::string_view text, E fallback) { return Service::String::ToEnum(text, fallback); }
    // The reader's signature decides which vector type ToVector returns.
    static engine::Vec2 ToVector2(std::string_view text) { return ToVector(text, Service::String::PassStringToVector2); }
    static engine::Vec3 ToVector3(std::string_view text) { return ToVector(text, Service::String::PassStringToVector3); }
    static std::string ToStringComma(const std::vector<std::string>& texts) {
        return Service::String::ListStringToStringCommar(texts, false);
    }

    // JSON. Reading throws std::runtime_error.
    template <class T> static std::string SerializeToJson(const T& record) { return core::ToJson(record); }
    // The record starts from the defaults of T, and fields that the JSON does not name keep them.
    // T therefore needs a default constructor.
    template <class T> static T DeserializeObject(std::string_view json) {
        T record{};
        core::FromJson(json, record);
        return record;
    }
    // Copies between two record types by way of JSON, so what they share is matched by field name.
    // The constraint on From keeps JSON text out of this overload; the inner call thus reaches the
    // one above instead of calling itself again.
    template <class T, core::Record From>
    static T DeserializeObject(const From& other) {
        return DeserializeObject<T>(core::ToJson(other));
    }
    static Service::Formula ToFormula(std::string_view json) { return Service::Formula::JsonToFormula(json); }
    // Writes the record as JSON and passes that text to the overload above.
    template <core::Record T> static Service::Formula ToFormula(const T& record) { return ToFormula(core::ToJson(record)); }

    template <class F> static void Loop(std::int32_t count, F&& action) { Service::Loop::For(count, action); }  // 0 to count - 1
    static Service::Timmer::Timer Wait(float seconds, Service::Timmer::TimmerCallback action) {
        return Service::Timmer::Wait(seconds, std::move(action));
    }

    // Max(7, 5) gives 5 and Max(3, 5) gives 3. Both arguments must have the same type, since T is
    // deduced from each.
    template <class T> static T Max(T value, T maximum) { return value > maximum ? maximum : value; }  // limits the value to the maximum
    // The count comes first: (3, 2) is true, (3, 3) and (3, -1) are false. With a count of 0 no
    // index passes.
    static bool IsIndexArrayCount(std::int64_t count, std::int64_t index) { return index >= 0 && index < count; }
    static std::int32_t Random(std::int32_t n);  // 0 to n - 1

    // Nodes.
    static engine::Node* Create(const engine::Node* model, engine::Node* parent, float lifetime = 0);  // 0: permanent
    static void ResetTransform(engine::Node* node) { Service::GameObj::ResetTransform(node); }
    static std::vector<engine::Node*> GetAllParent(const engine::Node* node) {
        return Service::GameObj::GetAllParent(node);
    }                                                                                       // the children
    static void DesAllParent(engine::Node* node) { Service::GameObj::DesAllParent(node); }  // destroys the children

private:
    // Gives the readers that throw the same manners as the other conversions. std::logic_error
    // covers std::invalid_argument and std::out_of_range; an exception of another family, such as
    // std::runtime_error, still reaches the caller.
    template <class Vector> static Vector ToVector(std::string_view text, Vector (*read)(std::string_view)) {
        try {
            return read(text);
        } catch (const std::logic_error&) {
            return {};
        }
    }
};
