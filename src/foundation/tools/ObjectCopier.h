// A copy of a record that shares nothing with it, made from its listed fields.
// Nothing in the game uses it today: it is there for what is to come.
#pragma once
#include "core/Json.h"

namespace Service::Tools::ObjectCopier {

template <core::Record T> T Clone(const T& source) {
    T copy{};
    core::FromJson(core::ToJson(source), copy);
    return copy;
}

}  // namespace Service::Tools::ObjectCopier
