// Properties of a room or a player: named values, the same on the relay and on every client.
#pragma once
#include <unordered_map>
#include <vector>

#include "core/Fields.h"

namespace wire {

ENUM(ValueKind, null, flag, int32, int64, text)

// Null is a value too: the key stays and reads as null.
struct Value {
    ValueKind kind = ValueKind::null;
    std::int64_t whole = 0;
    std::string text;
    FIELDS(kind, whole, text);

    Value() = default;
    Value(bool v) : kind(ValueKind::flag), whole(v) {}
    Value(std::int32_t v) : kind(ValueKind::int32), whole(v) {}
    Value(std::int64_t v) : kind(ValueKind::int64), whole(v) {}
    Value(std::string v) : kind(ValueKind::text), text(std::move(v)) {}
    Value(std::string_view v) : kind(ValueKind::text), text(v) {}
    Value(const char* v) : kind(ValueKind::text), text(v) {}

    bool IsNull() const { return kind == ValueKind::null; }
    bool IsNumber() const { return kind == ValueKind::int32 || kind == ValueKind::int64; }
    bool IsSound() const;  // holds what its kind says and nothing else
    bool operator==(const Value&) const = default;
};

struct Change {
    std::string key;
    Value value;
    FIELDS(key, value);
    bool operator==(const Change&) const = default;
};
using Changes = std::vector<Change>;

inline constexpr std::size_t maxKeyBytes = 128, maxValueBytes = 64 << 10;
struct PropertyLimits {
    std::size_t keys, bytes;
};
inline constexpr PropertyLimits roomLimits{5000, 4 << 20}, playerLimits{50, 64 << 10};

class Properties {
public:
    const Value* Find(std::string_view key) const;
    void Set(const Change&);
    void Remove(std::string_view key);
    void Clear() {
        values.clear();
        bytes = 0;
    }

    std::size_t Count() const { return values.size(); }
    std::size_t Bytes() const { return bytes; }  // of all keys and values
    Changes All() const;

    // Empty when the change may be applied, else what is wrong with it.
    std::string_view Refusal(const Changes&, PropertyLimits) const;

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, Value, Hash, std::equal_to<>> values;
    std::size_t bytes = 0;
};

}  // namespace wire
