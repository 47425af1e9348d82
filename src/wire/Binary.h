// Packs records that list their FIELDS into few bytes, and reads them back from untrusted bytes.
//
//     std::string bytes;
//     wire::Pack(bytes, record);
//     wire::BinaryReader reader(bytes);
//     reader.Read(record);             // throws wire::Malformed; the record is then unusable
//
// Whole numbers take as many bytes as they need, texts and lists their length first; names are not sent.
#pragma once
#include <stdexcept>
#include <variant>

#include "core/Fields.h"

namespace wire {

struct Malformed : std::runtime_error {
    using std::runtime_error::runtime_error;
};

void Pack(std::string& out, const void* value, const core::Type&);
template <core::Record T> void Pack(std::string& out, const T& record) { Pack(out, &record, core::Typed<T>::value); }

// One of several messages: its place in the list of alternatives, then its fields.
template <class... T> void Pack(std::string& out, const std::variant<T...>& message) {
    std::visit([&](const auto& m) {
        out += char(message.index());
        Pack(out, m);
    }, message);
}

class BinaryReader {
public:
    explicit BinaryReader(std::string_view bytes) : p(bytes.data()), end(bytes.data() + bytes.size()) {}

    bool IsAtEnd() const { return p == end; }
    std::size_t Left() const { return std::size_t(end - p); }
    void Read(void* value, const core::Type&);
    template <core::Record T> void Read(T& record) { Read(&record, core::Typed<T>::value); }

    template <class... T> void Read(std::variant<T...>& message) {
        const std::size_t kind = Byte();
        if (kind >= sizeof...(T)) throw Malformed("unknown kind of message");
        std::size_t i = 0;
        ((i++ == kind ? Read(message.template emplace<T>()) : void()), ...);
    }

private:
    std::uint8_t Byte();
    std::uint64_t Whole();
    std::int64_t Signed();
    std::string_view Text();

    const char *p, *end;
};

}  // namespace wire
