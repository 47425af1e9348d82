/*
 * Turns values into bytes and back by walking their core::Type, so records need no code of their
 * own. Pack and Read switch over the same kinds and must change together. Neither names nor kinds
 * are written, so both sides need the same fields in the same order. Bad input throws Malformed; a
 * kind without a case throws logic_error.
 */
#include "wire/Binary.h"

#include <cstring>
#include <limits>

namespace wire {
namespace {

using core::Kind;

// The cast checks nothing: each case must name the C++ type that its kind is stored as.
template <class T> const T& As(const void* p) { return *static_cast<const T*>(p); }
template <class T> T& As(void* p) { return *static_cast<T*>(p); }

// Seven bits a byte, the lowest first; the top bit says that more follow.
void AppendWhole(std::string& out, std::uint64_t v) {
    // 300 becomes the bytes 172 and 2: its low seven bits, 44, plus 128, then 300 >> 7.
    for (; v >= 0x80; v >>= 7) out += char(v | 0x80);
    out += char(v);
}
// Small negative numbers stay short: 0, -1, 1, -2 become 0, 1, 2, 3.
void AppendSigned(std::string& out, std::int64_t v) { AppendWhole(out, (std::uint64_t(v) << 1) ^ std::uint64_t(v >> 63)); }

void AppendText(std::string& out, std::string_view text) {
    AppendWhole(out, text.size());
    out += text;
}

}  // namespace

void Pack(std::string& out, const void* value, const core::Type& type) {
    switch (type.kind) {
        case Kind::flag: out += char(As<bool>(value)); break;
        case Kind::i32:
        case Kind::enumeration: AppendSigned(out, As<std::int32_t>(value)); break;
        case Kind::i64: AppendSigned(out, As<std::int64_t>(value)); break;
        case Kind::text: AppendText(out, As<std::string>(value)); break;
        case Kind::record:
            for (const core::Field& f : type.fields) Pack(out, static_cast<const char*>(value) + f.offset, *f.type);
            break;
        case Kind::maybe:
        case Kind::list: {
            // An optional value is packed like a list of no or one element.
            const std::size_t count = type.box->size(value);
            AppendWhole(out, count);
            for (std::size_t i = 0; i < count; ++i) Pack(out, type.box->at(const_cast<void*>(value), i), *type.element);
            break;
        }
        default: throw std::logic_error("this kind of field has no packed form");
    }
}

std::uint8_t BinaryReader::Byte() {
    if (p == end) throw Malformed("the message is cut off");
    return std::uint8_t(*p++);
}

std::uint64_t BinaryReader::Whole() {
    std::uint64_t v = 0;
    // Shifts run from 0 to 63, so ten bytes are read at most.
    for (int shift = 0; shift < 64; shift += 7) {
        const std::uint64_t byte = Byte();
        v |= (byte & 0x7f) << shift;
        if (byte < 0x80) return v;
    }
    throw Malformed("a number is too long");
}

std::int64_t BinaryReader::Signed() {
    const std::uint64_t v = Whole();
    // Undoes AppendSigned: 3 gives 1 ^ -1, which is -2.
    return std::int64_t(v >> 1) ^ -std::int64_t(v & 1);
}

std::string_view BinaryReader::Text() {
    const std::uint64_t size = Whole();
    // Checked before p moves, so p can't pass end. The returned view points into the input; Read
    // copies it into the string.
    if (size > std::uint64_t(end - p)) throw Malformed("a text is cut off");
    p += size;
    return {p - size, std::size_t(size)};
}

void BinaryReader::Read(void* value, const core::Type& type) {
    switch (type.kind) {
        case Kind::flag: As<bool>(value) = Byte() != 0; break;
        case Kind::i32:
        case Kind::enumeration: {
            const std::int64_t v = Signed();
            // A value that doesn't fit in 32 bits changes in the cast and so differs from v.
            if (v != std::int32_t(v)) throw Malformed("a number is too large");
            if (type.kind == Kind::enumeration) {
                bool isKnown = false;
                for (const core::Enumerator& e : type.enumerators) isKnown |= e.value == v;
                if (!isKnown) throw Malformed("a choice is unknown");
            }
            As<std::int32_t>(value) = std::int32_t(v);
            break;
        }
        case Kind::i64: As<std::int64_t>(value) = Signed(); break;
        case Kind::text: As<std::string>(value) = Text(); break;
        case Kind::record:
            for (const core::Field& f : type.fields) Read(static_cast<char*>(value) + f.offset, *f.type);
            break;
        case Kind::maybe:
        case Kind::list: {
            const std::uint64_t count = Whole();
            // Every element takes a byte at least, so a forged count cannot ask for more memory than was sent.
            if (count > std::uint64_t(end - p) || (type.kind == Kind::maybe && count > 1)) throw Malformed("a list is cut off");
            // Removes old elements first, so that reading into a used record doesn't append to
            // them.
            type.box->clear(value);
            for (std::uint64_t i = 0; i < count; ++i) Read(type.box->add(value, {}), *type.element);
            break;
        }
        default: throw std::logic_error("this kind of field has no packed form");
    }
}

}  // namespace wire
