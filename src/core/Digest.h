// SHA-256, to check that texts and files are identical and undamaged. MD5 is only for publishers, whose tools name files by it.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

namespace core {

using Digest = std::array<std::uint8_t, 32>;

Digest Sha256(std::string_view bytes);
std::string Md5(std::string_view bytes);  // 32 lower-case hexadecimal digits
std::string Hex(std::string_view bytes);
std::string Hex(const Digest&);

}  // namespace core
