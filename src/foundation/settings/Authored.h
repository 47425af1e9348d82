// Finds settings and catalogues that are authored as templates. They are read and changed in place.
#pragma once
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/Template.h"

// Throws std::runtime_error when the template or its behaviour is missing, since the game can't run without it.
template <class T> T& FindAuthored(std::string_view name) {
    const auto* authored = engine::Load<engine::Template>(name);
    T* found = authored ? authored->GetRoot()->GetBelow<T>(true) : nullptr;
    if (!found) throw std::runtime_error(std::string(name) + " lacks its " + std::string(core::TypeName<T>()));
    return *found;
}
