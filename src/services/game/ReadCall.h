// Reads what callers send. Much of it is handed out to others inside lists and events, so it must be proper text, and
// nested less deeply than they can read.
#pragma once
#include "core/Json.h"
#include "core/Utf8.h"

namespace services::game {

template <class T> T ReadCall(std::string_view text, std::string_view name) {
    if (!core::IsUtf8(text)) throw std::runtime_error(std::string(name) + ": this is no UTF-8");
    T t;
    core::FromJson(text, t, {.file = name, .maxDepth = 64});
    return t;
}

}  // namespace services::game
