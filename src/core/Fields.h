// The one list of a record's fields: name, type and place, in declaration order.
//
//     struct DailyLogin {
//         bool IsClaim = false;
//         std::int64_t Timestamp = 0;
//         FIELDS(IsClaim, Timestamp);      // a wrong order or a forgotten field does not compile
//     };
//     ENUM(UserStatus, active, inactive, ban = 7)
//
// JSON, access by name, templates and tables all read this list at run time, through compiled code.
// A field that C++ cannot spell (friend, template) is written friend_ and still called "friend".
#pragma once
#include <array>
#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/Each.h"

namespace core {

enum class Kind : std::uint8_t {
    flag,
    i32,
    i64,
    f32,
    f64,
    text,
    enumeration,
    record,
    list,
    dict,
    maybe,
    json,
    jsonText,
    custom,
    node,
    asset
};

struct Cause;  // what called: a button's node, or the text, number or flag of an animation event
struct Action {
    std::string_view name;
    void (*call)(void* self, const Cause&);
};
struct Type;
struct Field {
    std::string_view name;
    const Type* type;
    std::uint32_t offset, size, align;
};
struct Enumerator {
    std::string_view name;
    std::int64_t value;
};
// What a list, a dictionary or an optional can do.
struct Box {
    std::size_t (*size)(const void*);
    void* (*at)(void*, std::size_t);
    std::string_view (*key)(const void*, std::size_t);
    void* (*add)(void*, std::string_view key);
    void (*clear)(void*);
};
// The text form of values that are neither plain nor records: colours, vectors, curves.
struct TextForm {
    bool (*read)(void*, std::string_view);
    void (*write)(const void*, std::string&);
    void (*copy)(void* to, const void* from) = nullptr;  // none: copied by its text
};
struct Type {
    Kind kind;
    std::uint32_t size = 0;
    std::string_view name{};  // of a record, or of what a reference may point to
    const Type* base = nullptr;
    std::span<const Field> fields{};
    std::span<const Enumerator> enumerators{};
    std::span<const Action> calls{};
    const Type* element = nullptr;
    const Box* box = nullptr;
    const TextForm* text = nullptr;
    bool isOptional = false;  // a reference that templates may leave out
};

// "Label" for any ui::Label, even if it is only forward-declared.
template <class T> constexpr std::string_view TypeName() {
    std::string_view s = __PRETTY_FUNCTION__;
    s = s.substr(s.find("T = ") + 4);
    s = s.substr(0, s.find_first_of(";]"));
    return s.substr(s.rfind(':') + 1);
}

template <class T> struct TypeOf;
template <class T> struct Typed { static const Type value; };
template <class T> constinit const Type Typed<T>::value = TypeOf<T>::Make();

constexpr std::string_view SpokenName(std::string_view n) {
    if (n.back() == '_')
        for (std::string_view k :
             {"friend", "template", "default", "new", "class", "public", "private", "switch", "delete", "operator", "explicit"})
            if (n.substr(0, n.size() - 1) == k) return k;
    return n;
}

template <class Self, auto F> void CallMember(void* self, const Cause& c) {
    if constexpr (std::is_invocable_v<decltype(F), Self&, const Cause&>) (static_cast<Self*>(self)->*F)(c);
    else (static_cast<Self*>(self)->*F)();
}

template <class T> concept Record = requires { T::template Fields_<T>::list; };
template <class T> concept NamedEnum = std::is_enum_v<T> && requires(T e) { EnumeratorsOf(e); };

constexpr std::uint32_t AlignUp(std::uint32_t at, std::uint32_t align) { return (at + align - 1) / align * align; }

// True when the list is in declaration order and, for a plain record, leaves no field out.
template <std::size_t N> constexpr bool IsComplete(const std::array<Field, N>& list, std::uint32_t size, std::uint32_t align) {
    std::uint32_t end = 0;
    for (const Field& f : list) {
        if (f.offset != AlignUp(end, f.align)) return false;
        end = f.offset + f.size;
    }
    return AlignUp(end, align) == size;
}

// The fields of Base (void for none), then those of Self; own[0] is a filler.
template <class Self, class Base, std::size_t N> constexpr auto JoinFields(const std::array<Field, N>& own) {
    if constexpr (std::is_void_v<Base>) {
        std::array<Field, N - 1> all{};
        for (std::size_t i = 1; i < N; ++i) all[i - 1] = own[i];
        return all;
    } else {
        constexpr auto& first = Base::template Fields_<Self>::list;
        std::array<Field, first.size() + N - 1> all{};
        for (std::size_t i = 0; i < all.size(); ++i) all[i] = i < first.size() ? first[i] : own[i - first.size() + 1];
        return all;
    }
}
template <class Self, class Base, std::size_t N> constexpr auto JoinCalls(const std::array<Action, N>& own) {
    if constexpr (requires { Base::template Calls_<Self>::list; }) {
        constexpr auto& first = Base::template Calls_<Self>::list;
        std::array<Action, first.size() + N - 1> all{};
        for (std::size_t i = 0; i < all.size(); ++i) all[i] = i < first.size() ? first[i] : own[i - first.size() + 1];
        return all;
    } else {
        std::array<Action, N - 1> all{};
        for (std::size_t i = 1; i < N; ++i) all[i - 1] = own[i];
        return all;
    }
}
}  // namespace core

#define CORE_FIELD(f) ::core::Field{::core::SpokenName(#f), &::core::Typed<decltype(Self::f)>::value, \
                                    offsetof(Self, f), sizeof(Self::f), alignof(decltype(Self::f))},
#define CORE_CALL(f) ::core::Action{::core::SpokenName(#f), &::core::CallMember<Self, &Self::f>},

// FIELDS(a, b) lists a record's fields; FIELDS_AFTER(Base, a, b) puts those of its base first.
#define FIELDS_AFTER(Base_, ...)                                                                        \
    template <class Self> struct Fields_ {                                                              \
        using Base = Base_;                                                                             \
        static constexpr auto list =                                                                    \
            ::core::JoinFields<Self, Base>(std::to_array<::core::Field>({::core::Field{}, CORE_EACH(CORE_FIELD, __VA_ARGS__)})); \
    }
#define FIELDS(...) FIELDS_AFTER(void, __VA_ARGS__)

// CALLS(OnClose, ChangeTap) lists the operations that templates and animations call by name; so does CALLS_AFTER(Base, ...).
#define CALLS_AFTER(Base_, ...)                                                                         \
    template <class Self> struct Calls_ {                                                               \
        static constexpr auto list =                                                                    \
            ::core::JoinCalls<Self, Base_>(std::to_array<::core::Action>({::core::Action{}, CORE_EACH(CORE_CALL, __VA_ARGS__)})); \
    }
#define CALLS(...) CALLS_AFTER(void, __VA_ARGS__)

namespace core {

template <Record T> struct TypeOf<T> {
    static constexpr Type Make() {
        using Listed = typename T::template Fields_<T>;
        if constexpr (!std::is_polymorphic_v<T>)
            static_assert(IsComplete(Listed::list, sizeof(T), alignof(T)), "FIELDS leaves a field out or has another order");
        const Type* base = nullptr;
        if constexpr (!std::is_void_v<typename Listed::Base>) base = &Typed<typename Listed::Base>::value;
        std::span<const Action> calls;
        if constexpr (requires { T::template Calls_<T>::list; }) calls = T::template Calls_<T>::list;
        return {.kind = Kind::record, .size = sizeof(T), .name = TypeName<T>(), .base = base, .fields = Listed::list, .calls = calls};
    }
};

// ENUM(Rank, bronze, silver = 5, gold) declares an enum and its names; ENUM_IN_CLASS does so inside a class.
template <std::size_t N> struct EnumeratorList {
    std::array<Enumerator, N> list{};
    constexpr EnumeratorList(const char* p) {  // plain loops: constexpr string_view::find fails under -fsanitize=undefined
        std::int64_t next = 0;
        for (Enumerator& e : list) {
            while (*p == ' ') ++p;
            const char* from = p;
            while (*p && *p != ',' && *p != ' ') ++p;
            const std::string_view name(from, std::size_t(p - from));
            while (*p == ' ' || *p == '=') ++p;
            if (*p && *p != ',') {
                const bool minus = *p == '-';
                for (next = 0, p += minus; *p && *p != ','; ++p)
                    next = *p >= '0' && *p <= '9' ? next * 10 + (*p - '0') : throw "write the values of an enum as plain numbers";
                if (minus) next = -next;
            }
            e = {SpokenName(name), next++};
            if (*p) ++p;
        }
    }
};
constexpr std::size_t CountParts(const char* s) {
    std::size_t n = 1;
    for (; *s; ++s) n += *s == ',';
    return n;
}
#define CORE_ENUM(Var, Fun, E, ...)                                                                    \
    enum class E : std::int32_t { __VA_ARGS__ };                                                       \
    Var constexpr ::core::EnumeratorList<::core::CountParts(#__VA_ARGS__)> E##_names{#__VA_ARGS__};    \
    Fun constexpr const auto* EnumeratorsOf(E) { return &E##_names; }
#define ENUM(E, ...) CORE_ENUM(inline, inline, E, __VA_ARGS__)
#define ENUM_IN_CLASS(E, ...) CORE_ENUM(static, friend, E, __VA_ARGS__)

template <NamedEnum E> struct TypeOf<E> {
    static constexpr Type Make() {
        return {.kind = Kind::enumeration, .size = sizeof(E), .name = TypeName<E>(), .enumerators = EnumeratorsOf(E{})->list};
    }
};
template <NamedEnum E> constexpr std::span<const Enumerator> Enumerators() { return EnumeratorsOf(E{})->list; }
template <NamedEnum E> constexpr std::string_view NameOf(E e) {
    for (const Enumerator& n : Enumerators<E>())
        if (n.value == std::int64_t(e)) return n.name;
    return {};
}
template <NamedEnum E> constexpr std::optional<E> ValueOf(std::string_view name) {
    for (const Enumerator& n : Enumerators<E>())
        if (n.name == name) return E(n.value);
    return {};
}

// Plain values and containers.
template <Kind K, class T> struct Leaf {
    static constexpr Type Make() { return {.kind = K, .size = sizeof(T)}; }
};
template <> struct TypeOf<bool> : Leaf<Kind::flag, bool> {};
template <> struct TypeOf<std::int32_t> : Leaf<Kind::i32, std::int32_t> {};
template <> struct TypeOf<std::int64_t> : Leaf<Kind::i64, std::int64_t> {};
template <> struct TypeOf<float> : Leaf<Kind::f32, float> {};
template <> struct TypeOf<double> : Leaf<Kind::f64, double> {};
template <> struct TypeOf<std::string> : Leaf<Kind::text, std::string> {};

template <class T> struct TypeOf<std::vector<T>> {
    static_assert(!std::is_same_v<T, bool>, "a packed list of flags has no addresses; use std::vector<std::int32_t>");
    using V = std::vector<T>;
    static constexpr Box box{
        [](const void* v) { return static_cast<const V*>(v)->size(); },
        [](void* v, std::size_t i) -> void* { return &(*static_cast<V*>(v))[i]; },
        nullptr,
        [](void* v, std::string_view) -> void* { return &static_cast<V*>(v)->emplace_back(); },
        [](void* v) { static_cast<V*>(v)->clear(); },
    };
    static constexpr Type Make() { return {.kind = Kind::list, .size = sizeof(V), .element = &Typed<T>::value, .box = &box}; }
};

// A dictionary that keeps the order in which its keys came.
template <class T> struct Dict : std::vector<std::pair<std::string, T>> {
    T* Find(std::string_view key) {
        for (auto& e : *this)
            if (e.first == key) return &e.second;
        return nullptr;
    }
    const T* Find(std::string_view key) const { return const_cast<Dict*>(this)->Find(key); }
    T& operator[](std::string_view key) {
        if (T* t = Find(key)) return *t;
        return this->emplace_back(std::string(key), T{}).second;
    }
    bool Remove(std::string_view key) {
        return std::erase_if(*this, [&](const auto& e) { return e.first == key; }) > 0;
    }
};
template <class T> struct TypeOf<Dict<T>> {
    using V = Dict<T>;
    static constexpr Box box{
        [](const void* v) { return static_cast<const V*>(v)->size(); },
        [](void* v, std::size_t i) -> void* { return &static_cast<V*>(v)->data()[i].second; },
        [](const void* v, std::size_t i) -> std::string_view { return static_cast<const V*>(v)->data()[i].first; },
        [](void* v, std::string_view key) -> void* { return &(*static_cast<V*>(v))[key]; },
        [](void* v) { static_cast<V*>(v)->clear(); },
    };
    static constexpr Type Make() { return {.kind = Kind::dict, .size = sizeof(V), .element = &Typed<T>::value, .box = &box}; }
};

template <class T> struct TypeOf<std::optional<T>> {
    using V = std::optional<T>;
    static constexpr Box box{
        [](const void* v) -> std::size_t { return static_cast<const V*>(v)->has_value(); },
        [](void* v, std::size_t) -> void* { return &**static_cast<V*>(v); },
        nullptr,
        [](void* v, std::string_view) -> void* {
            auto& o = *static_cast<V*>(v);
            return o ? &*o : &o.emplace();
        },
        [](void* v) { static_cast<V*>(v)->reset(); },
    };
    static constexpr Type Make() { return {.kind = Kind::maybe, .size = sizeof(V), .element = &Typed<T>::value, .box = &box}; }
};

}  // namespace core
