// Makes a deep copy of a record from its listed fields.
// The game doesn't use it yet; it is kept for future use.
#pragma once
#include "core/Json.h"

namespace Service::Tools::ObjectCopier {

template <core::Record T> T Clone(const T& source) {
    T copy{};
    core::FromJson(core::ToJson(source), copy);
    return copy;
}

}  // namespace Service::Tools::ObjectCopier
