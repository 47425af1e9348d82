// One number for everything that a widget's picture depends on: while it stays the same, the widget isn't redrawn.
#pragma once
#include <cstdint>
#include <cstring>
#include <string_view>
#include <type_traits>

namespace engine {

// Words are folded into the value one after the other, so their order counts as well as their
// content.
class LookHash {
public:
    template <class T>
        requires std::is_trivially_copyable_v<T> && (sizeof(T) % 4 == 0 || sizeof(T) == 1)
    LookHash& Add(const T& value) {
        const char* bytes = reinterpret_cast<const char*>(&value);
        for (std::size_t i = 0; i < sizeof(T); i += 4) {
            // Cleared first, since a value of one byte fills only part of the word.
            std::uint32_t word = 0;
            std::memcpy(&word, bytes + i, sizeof(T) < 4 ? sizeof(T) : 4);
            Mix(word);
        }
        return *this;
    }
    LookHash& Add(std::string_view text) {
        for (; text.size() >= 8; text.remove_prefix(8)) {
            std::uint64_t word;
            std::memcpy(&word, text.data(), 8);
            Mix(word);
        }
        // At most 7 bytes are left, so the length stays above them in the word and tells apart
        // endings that differ only in zero bytes.
        std::uint64_t rest = text.size();
        for (const char c : text) rest = rest << 8 | static_cast<unsigned char>(c);
        Mix(rest);
        return *this;
    }
    template <class... T> static std::uint64_t Of(const T&... values) {
        LookHash look;
        (look.Add(values), ...);
        return look.value;
    }
    std::uint64_t value = 0x9E3779B97F4A7C15;

private:
    void Mix(std::uint64_t word) {
        value = (value ^ word) * 0xFF51AFD7ED558CCD;
        // Multiplying carries changes only upwards; this brings the high half back down into the
        // low one.
        value ^= value >> 32;
    }
};

}  // namespace engine
