// JSON of any value and of any record that lists its fields.
//
//     std::string text = core::ToJson(record);              // {.indent = true, .enumNames = true}
//     core::FromJson(text, record, {.file = "save.json"});  // throws "save.json:2:19: Items[1].Count: expected a number"
//
// Members that the record does not list are skipped; those missing in the text keep their value.
#pragma once
#include <stdexcept>

#include "core/Fields.h"

namespace core {

// Any JSON value; members keep their order. Missing members and elements read as null.
class Json {
public:
    enum class Is : std::uint8_t { null, flag, whole, number, text, list, object };

    Json() = default;
    Json(bool v) : is(Is::flag), flag(v) {}
    Json(std::int32_t v) : is(Is::whole), whole(v) {}
    Json(std::int64_t v) : is(Is::whole), whole(v) {}
    Json(double v) : is(Is::number), number(v) {}
    Json(std::string v) : is(Is::text), text(std::move(v)) {}
    Json(std::string_view v) : is(Is::text), text(v) {}
    Json(const char* v) : is(Is::text), text(v) {}
    static Json List() { return Json(Is::list); }
    static Json Object() { return Json(Is::object); }
    static Json Parse(std::string_view text, std::string_view file = "json");

    bool IsNull() const { return is == Is::null; }
    bool IsNumber() const { return is == Is::whole || is == Is::number; }
    bool IsText() const { return is == Is::text; }
    bool IsList() const { return is == Is::list; }
    bool IsObject() const { return is == Is::object; }

    // The value, or the fallback if it has another type.
    std::string Text(std::string_view fallback = {}) const { return is == Is::text ? text : std::string(fallback); }
    double Number(double fallback = 0) const { return is == Is::whole ? double(whole) : is == Is::number ? number : fallback; }
    std::int64_t Whole(std::int64_t fallback = 0) const;
    bool Flag(bool fallback = false) const { return is == Is::flag ? flag : fallback; }

    // Members of an object and elements of a list; writing to a member makes an object of a null.
    const Json& operator[](std::string_view key) const;
    const Json* Find(std::string_view key) const;
    Json& Member(std::string_view key);
    Json& Set(std::string_view key, Json value) { Member(key) = std::move(value); return *this; }
    Json& Add(Json value);
    const Json& operator[](std::size_t i) const;
    std::size_t Size() const { return items.size(); }

    bool operator==(const Json&) const = default;

    Is is = Is::null;
    bool flag = false;
    std::int64_t whole = 0;
    double number = 0;
    std::string text;
    std::vector<Json> items;
    std::vector<std::string> keys;

private:
    explicit Json(Is i) : is(i) {}
};
template <> struct TypeOf<Json> : Leaf<Kind::json, Json> {};

// Any JSON value that is only passed on: checked when it comes in, then kept as the text it was.
struct JsonText {
    std::string text = "null";
    bool IsObject() const { return text.starts_with('{'); }
    bool operator==(const JsonText&) const = default;
};
template <> struct TypeOf<JsonText> : Leaf<Kind::jsonText, JsonText> {};

struct JsonStyle {
    bool indent = false;
    bool enumNames = false;
};
inline constexpr int maxJsonDepth = 256;
struct JsonReading {
    bool anyCase = false;              // letter case of member names does not count
    std::string_view file = "json";    // named in messages
    int maxDepth = maxJsonDepth;       // a JsonText inside may have as many levels again
};

std::string WriteJson(const void* value, const Type&, JsonStyle);
void ReadJson(std::string_view text, void* value, const Type&, JsonReading);

template <class T> std::string ToJson(const T& v, JsonStyle style = {}) { return WriteJson(&v, Typed<T>::value, style); }
template <class T> void FromJson(std::string_view text, T& v, JsonReading how = {}) { ReadJson(text, &v, Typed<T>::value, how); }

// Appends text with quotes around it and everything escaped that JSON wants escaped.
void AppendQuoted(std::string& out, std::string_view text);

}  // namespace core
