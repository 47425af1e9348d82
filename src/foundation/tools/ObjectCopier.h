// A copy of a record that shares nothing with it, made from its listed fields.
#pragma once
#include "core/Json.h"

namespace Service::Tools::ObjectCopier {

template <core::Record T> T Clone(const T& source) {
    T copy{};
    core::FromJson(core::ToJson(source), copy);
    return copy;
}

}  // namespace Service::Tools::ObjectCopier
