// Small ordered lists of named values, used by arena objects, screens and queues, and access to the fields of a record by
// name.
//
//     Service::Var::Strings calls;
//     calls.Add("k1", "payload");
//     calls["k1"];                     // "payload"; a missing name gives an empty text
//     Service::Var::ToClass(settings, "Volume", 3);
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

#include "core/Fields.h"
#include "engine/Asset.h"
#include "engine/Math.h"
#include "foundation/formula/Any.h"

namespace engine {
class Behaviour;
class Node;
class Texture;
}  // namespace engine

namespace Service::Var {

// The functions that all registries share. Element has a name and, in the member Held, its value. Names may repeat; lookups take
// the first.
template <class Element, auto Held> struct Registry {
    using Kept = std::remove_cvref_t<decltype(std::declval<Element&>().*Held)>;

    void Add(std::string_view name, Kept value) {
        Element& e = list.emplace_back();
        e.name = name;
        e.*Held = std::move(value);
    }
    Kept Get(std::string_view name) const {  // a default value if there is none with that name
        for (const Element& e : list)
            if (e.name == name) return e.*Held;
        return Element{}.*Held;
    }
    Kept operator[](std::string_view name) const { return Get(name); }
    Kept operator[](std::size_t position) const { return list.at(position).*Held; }  // throws std::out_of_range
    std::size_t Count() const { return list.size(); }
    std::vector<Element>& Contents() { return list; }

    std::vector<Element> list;
    FIELDS(list);
};

struct Value {
    std::string name;
    double value = 0;
    FIELDS(name, value);
};
struct Values : Registry<Value, &Value::value> {
    void Set(std::string_view name, double newValue) {  // changes all with that name; adds none
        for (Value& v : list)
            if (v.name == name) v.value = newValue;
    }
};

struct String {
    std::string name, text;
    FIELDS(name, text);
};
struct Strings : Registry<String, &String::text> {
    void Remove(std::string_view name) {  // removes all with that name
        std::erase_if(list, [name = std::string(name)](const String& s) { return s.name == name; });
    }
};

struct _Color {
    std::string name;
    engine::Color color;  // white
    FIELDS(name, color);
};
struct Colors : Registry<_Color, &_Color::color> {};

struct TextureData {
    std::string name;
    engine::Asset<engine::Texture> img;
    FIELDS(name, img);
};
struct Textures : Registry<TextureData, &TextureData::img> {};

struct Trans {
    std::string name;
    engine::Ref<engine::Node> transform;
    FIELDS(name, transform);
};
struct Transforms : Registry<Trans, &Trans::transform> {
    void Remove(std::string_view name, bool isDestoryObjectInTrans);  // removes the last with that name
    void RemoveAll(bool isDestoryObjectInTrans);
    engine::Node* Active(std::string_view name, bool isActive);  // shows or hides the first with that name
};

struct behaviour {
    std::string name;
    engine::Ref<engine::Behaviour> Class;
    FIELDS(name, Class);
};
struct Behaviours : Registry<behaviour, &behaviour::Class> {};

// Sets a field of a record from a value of almost any type; a formula fills dictionaries and lists of numbers.
// Ignores unknown keys. Throws std::invalid_argument if the value can't be converted to the field's type.
void ToClass(void* target, const core::Type&, std::string_view key, const Any& value);
template <core::Record T>
void ToClass(T& target, std::string_view key, const Any& value) {
    ToClass(&target, core::Typed<T>::value, key, value);
}

// The field of that name; throws std::invalid_argument when the record has none or it is of another type.
const void* GetClass(const void* target, const core::Type&, std::string_view key, const core::Type& wanted);
template <class V, core::Record T> const V& GetClass(const T& target, std::string_view key) {
    return *static_cast<const V*>(GetClass(&target, core::Typed<T>::value, key, core::Typed<V>::value));
}

}  // namespace Service::Var
