// Setting a field by its name from a number, a text or a flag, whatever the field's own kind is.
#pragma once
#include <variant>

#include "core/Fields.h"

namespace core {

using Loose = std::variant<std::monostate, double, std::string_view, bool>;

// False when the record has no field of that name; a value that cannot be converted throws and changes nothing.
bool SetField(void* record, const Type&, std::string_view name, Loose value);
template <class T> bool SetField(T& record, std::string_view name, Loose value) { return SetField(&record, Typed<T>::value, name, value); }

}  // namespace core
