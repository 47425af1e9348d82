// Encrypts a text, so that it can only be read with the key, and any change to it is detected.
//
//     const std::string locked = core::Lock(password, key);      // letters and digits
//     if (const auto password = core::Unlock(locked, key)) ...   // none: wrong key, or the text was changed
#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace core {

// The key has any length; only its digest is used.
std::string Lock(std::string_view text, std::string_view key);
std::optional<std::string> Unlock(std::string_view locked, std::string_view key);

}  // namespace core
