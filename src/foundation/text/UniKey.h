// Random unique keys for entries, events, buffs, mail and saves.
#pragma once
#include <string>
#include <string_view>

namespace Service::String {

enum class TypeWriter { up, low, all, number };
std::string RandomString(TypeWriter);    // one character
std::string UniSimple(std::size_t count);  // digits and capital letters

// "I-42-KQZB-1734900000": a head, a number, capital letters and the local time.
std::string IUnikey(std::string_view head, std::size_t letters);

// With the header "unikey_r_NUMBERd_TIMEc_" in front, then random characters.
std::string RandomUniKey(std::size_t characters, bool isHeader);

}  // namespace Service::String
