/*
 * Writes a number, text or flag into a record's field, converted to the kind of that field.
 * SetField finds the field by name and works out its address, then Set chooses the conversion by
 * kind. What cannot be converted ends in an invalid_argument exception.
 */
#include "core/Loose.h"

#include <cmath>
#include <limits>
#include <stdexcept>

#include "core/NumberText.h"

namespace core {
namespace {

template <class T> T Need(const std::optional<T>& number, std::string_view text) {
    if (!number) throw std::invalid_argument("not a number: " + std::string(text));
    return *number;
}

// A flag counts as 1 or 0. An empty value is no flag either, so it gives 0.
double RealOf(const Loose& v) {
    if (auto* d = std::get_if<double>(&v)) return *d;
    if (auto* s = std::get_if<std::string_view>(&v)) return Need(ReadNumber(*s), *s);
    return std::holds_alternative<bool>(v) && std::get<bool>(v);
}

template <class T> T WholeOf(const Loose& v) {
    // Texts do not go through a double, which would lose digits of large 64-bit numbers. So the
    // text "2.0" is refused, while the number 2.0 is accepted.
    if (auto* s = std::get_if<std::string_view>(&v)) return Need(ReadWhole<T>(*s), *s);
    const double d = std::nearbyint(RealOf(v));  // halves go to the even neighbour
    // The upper bound is minus the minimum, a power of two that a double holds exactly; the 64-bit
    // maximum would be rounded. For 32 bits, 2147483647 passes and 2147483648 does not. NaN fails
    // both comparisons, so the negation catches it too.
    if (!(d >= double(std::numeric_limits<T>::min()) && d < -double(std::numeric_limits<T>::min())))
        throw std::invalid_argument("out of range");
    return T(d);
}

// Any number but 0 is true, while a text has to be the word itself: "1" throws.
bool FlagOf(const Loose& v) {
    auto* s = std::get_if<std::string_view>(&v);
    if (!s) return RealOf(v) != 0;
    const auto flag = ReadFlag(*s);
    if (!flag) throw std::invalid_argument("neither true nor false: " + std::string(*s));
    return *flag;
}

std::string TextOf(const Loose& v) {
    if (auto* d = std::get_if<double>(&v)) return NumberText(*d);
    if (auto* s = std::get_if<std::string_view>(&v)) return std::string(*s);
    if (auto* f = std::get_if<bool>(&v)) return *f ? "True" : "False";
    return {};
}

void Set(void* p, const Type& t, const Loose& v) {
    switch (t.kind) {
        case Kind::i32: *static_cast<std::int32_t*>(p) = WholeOf<std::int32_t>(v); break;
        case Kind::i64: *static_cast<std::int64_t*>(p) = WholeOf<std::int64_t>(v); break;
        case Kind::f32: *static_cast<float*>(p) = float(RealOf(v)); break;
        case Kind::f64: *static_cast<double*>(p) = RealOf(v); break;
        case Kind::flag: *static_cast<bool*>(p) = FlagOf(v); break;
        case Kind::text: *static_cast<std::string*>(p) = TextOf(v); break;
        case Kind::maybe: Set(t.box->add(p, {}), *t.element, v); break;
        // Only listed values are stored. A text has to hold the number, not the enumerator's name.
        case Kind::enumeration: {
            const auto n = WholeOf<std::int32_t>(v);
            for (const Enumerator& e : t.enumerators)
                if (e.value == n) {
                    *static_cast<std::int32_t*>(p) = n;
                    return;
                }
            throw std::invalid_argument(std::string(t.name) + " has no value " + std::to_string(n));
        }
        default: throw std::invalid_argument("not settable by name");
    }
}

}  // namespace

// The name has to match exactly, letter case included.
bool SetField(void* record, const Type& t, std::string_view name, Loose value) {
    for (const Field& f : t.fields)
        if (f.name == name) {
            Set(static_cast<char*>(record) + f.offset, *f.type, value);
            return true;
        }
    return false;
}

}  // namespace core
