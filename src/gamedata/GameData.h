// One row of a game-data table: the text of a cell under the name of its column.
//
//     std::string model = row.GetValue("Model");
//     row.GetValue("Value", damage);                     // as a number, flag, text, enum or formula
//     row.GetValue(*this, {"Price", "Currency"});        // into fields of these names; an empty cell leaves the field
//
// A column that the row does not have reads as empty and is named in the log.
#pragma once
#include <initializer_list>
#include <span>
#include <string>
#include <string_view>

#include "core/Fields.h"
#include "foundation/text/Parse.h"
#include "foundation/tools/Var.h"

struct GameData {
    core::Dict<std::string> dict;

    void SetValue(std::string_view key, std::string_view value) { dict[key] = value; }
    bool isHave(std::string_view key) const { return dict.Find(key) != nullptr; }
    const std::string& GetValue(std::string_view key) const;

    // An unreadable cell gives 0, false or empty; an enum keeps its value.
    template <class T> void GetValue(std::string_view key, T& out) const {
        if constexpr (std::is_enum_v<T>) out = Service::String::ToEnum(GetValue(key), out);
        else if constexpr (std::is_same_v<T, Service::Formula>) out = Service::Formula::TextSetup(GetValue(key));
        else Service::String::To(GetValue(key), out);
    }

    // Throws std::invalid_argument when the text cannot become what the field holds.
    template <core::Record T> void GetValue(T& record, std::string_view key) const {
        if (const std::string& text = GetValue(key); !text.empty()) Service::Var::ToClass(record, key, text);
    }
    template <core::Record T> void GetValue(T& record, std::initializer_list<std::string_view> keys) const {
        for (const std::string_view key : keys) GetValue(record, key);
    }

    // Reads a cell into each of these fields of a record. Unreadable cells give 0, false or empty; an unknown word changes nothing.
    void ReadInto(void* record, std::span<const core::Field>) const;
    static std::string_view ColumnOf(const core::Field& field) { return field.name.substr(field.name.starts_with("m_") ? 2 : 0); }

    FIELDS(dict);
};

// Types whose cells are written as a formula, or that are made from one.
template <class T> struct FormulaCell {
    static constexpr core::TextForm text{[](void* to, std::string_view cell) {
                                             *static_cast<T*>(to) = T(Service::Formula::TextSetup(cell));
                                             return true;
                                         },
                                         nullptr};
    static constexpr core::Type Make() {
        return {.kind = core::Kind::custom, .size = sizeof(T), .name = core::TypeName<T>(), .text = &text};
    }
};
template <> struct core::TypeOf<Service::Formula> : FormulaCell<Service::Formula> {};
