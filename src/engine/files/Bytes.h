// Writing and reading compact files: numbers, texts and lists one after the other, little-endian.
// The reader checks everything: a value or length beyond the end of the data throws BadBytes.
#pragma once
#include <cstdint>
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

struct BadBytes : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class ByteWriter {
public:
    template <class T> void Put(const T& value) {
        static_assert(std::is_trivially_copyable_v<T> && !std::is_pointer_v<T>);
        bytes.append(reinterpret_cast<const char*>(&value), sizeof(T));
    }
    void Text(std::string_view text) {
        Put(std::uint32_t(text.size()));
        bytes += text;
    }
    template <class T> void List(const std::vector<T>& list) {
        static_assert(std::is_trivially_copyable_v<T>);
        Put(std::uint32_t(list.size()));
        bytes.append(reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T));
    }

    std::string bytes;
};

class ByteReader {
public:
    explicit ByteReader(std::string_view b) : rest(b) {}

    template <class T> T Get() {
        static_assert(std::is_trivially_copyable_v<T> && !std::is_same_v<T, bool>);
        T value;
        std::memcpy(&value, Take(sizeof(T)).data(), sizeof(T));
        return value;
    }
    std::string Text() { return std::string(Take(Get<std::uint32_t>())); }
    template <class T> std::vector<T> List() {
        const std::uint64_t count = Get<std::uint32_t>();
        const std::string_view from = Take(count * sizeof(T));
        std::vector<T> list(count);
        if (count) std::memcpy(list.data(), from.data(), from.size());
        return list;
    }
    // The length of a list whose elements are read one by one, each at least `least` bytes long.
    std::uint32_t Count(std::size_t least) {
        const auto count = Get<std::uint32_t>();
        if (count > rest.size() / least) throw BadBytes("cut short");
        return count;
    }
    void Expect(std::string_view mark) {
        if (rest.substr(0, mark.size()) != mark) throw BadBytes("not a file of this kind and version");
        rest.remove_prefix(mark.size());
    }
    bool AtEnd() const { return rest.empty(); }

private:
    std::string_view Take(std::uint64_t size) {
        if (size > rest.size()) throw BadBytes("cut short");
        const std::string_view taken = rest.substr(0, size);
        rest.remove_prefix(size);
        return taken;
    }

    std::string_view rest;
};

}  // namespace engine
