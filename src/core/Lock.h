// Locks a text, so that only whoever has the key can read it, and nobody can change it unseen.
//
//     const std::string locked = core::Lock(password, key);      // letters and digits
//     if (const auto password = core::Unlock(locked, key)) ...   // none: another key, or somebody changed it
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace core {

// The key has any length; only its digest is used.
std::string Lock(std::string_view text, std::string_view key);
std::optional<std::string> Unlock(std::string_view locked, std::string_view key);

}  // namespace core
