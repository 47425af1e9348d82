/*
 * Turns a value in memory into JSON text, steered by its Type. WriteJson makes a Writer and calls
 * Value, which picks by kind and calls itself for nested data; Any does the same for a free-form
 * Json. Everything is appended to the one string out, so the order of calls is the order of the
 * text. Group sets the brackets, commas and line breaks of lists and objects alike, and
 * AppendQuoted escapes keys and texts.
 */
#include <charconv>
#include <cmath>

#include "core/Json.h"

namespace core {
namespace {

template <class T> const T& As(const void* p) { return *static_cast<const T*>(p); }
const char* At(const void* p, std::uint32_t offset) { return static_cast<const char*>(p) + offset; }

// Without a precision, to_chars gives the shortest text that reads back as the same value.
template <class T> void AppendNumber(std::string& out, T v) {
    if constexpr (std::is_floating_point_v<T>)
        if (!std::isfinite(v)) {
            out += std::isnan(v) ? "\"NaN\"" : v > 0 ? "\"Infinity\"" : "\"-Infinity\"";
            return;
        }
    // Enough for the longest results: a double such as -2.2250738585072014e-308 takes 24
    // characters.
    char buffer[32];
    char* end = std::to_chars(buffer, buffer + sizeof buffer, v).ptr;
    out.append(buffer, end);
    // A double of 3 is printed as "3" and gets ".0", so that a free-form read sees a number and
    // not a whole one. Text like 1e+20 already shows what it is.
    if constexpr (std::is_floating_point_v<T>)
        if (std::string_view(buffer, end - buffer).find_first_of(".e") == std::string_view::npos) out += ".0";
}

class Writer {
public:
    explicit Writer(JsonStyle s) : style(s) {}
    std::string out;

    void Any(const Json& j) {
        switch (j.is) {
            case Json::Is::null: out += "null"; break;
            case Json::Is::flag: out += j.flag ? "true" : "false"; break;
            case Json::Is::whole: AppendNumber(out, j.whole); break;
            case Json::Is::number: AppendNumber(out, j.number); break;
            case Json::Is::text: AppendQuoted(out, j.text); break;
            case Json::Is::list: Group('[', ']', j.items.size(), [&](std::size_t i) { Any(j.items[i]); }); break;
            case Json::Is::object: Group('{', '}', j.items.size(), [&](std::size_t i) { Key(j.keys[i]); Any(j.items[i]); });
        }
    }

    void Value(const void* p, const Type& t) {
        switch (t.kind) {
            case Kind::flag: out += As<bool>(p) ? "true" : "false"; break;
            case Kind::i32: AppendNumber(out, As<std::int32_t>(p)); break;
            case Kind::i64: AppendNumber(out, As<std::int64_t>(p)); break;
            case Kind::f32: AppendNumber(out, As<float>(p)); break;
            case Kind::f64: AppendNumber(out, As<double>(p)); break;
            case Kind::text: AppendQuoted(out, As<std::string>(p)); break;
            case Kind::enumeration: Enumeration(As<std::int32_t>(p), t); break;
            case Kind::record:
                Group('{', '}', t.fields.size(), [&](std::size_t i) {
                    const Field& f = t.fields[i];
                    Key(f.name);
                    Value(At(p, f.offset), *f.type);
                });
                break;
            case Kind::list:
                // at takes a pointer to a non-const container, hence the cast; the element is only
                // read here.
                Group('[', ']', t.box->size(p), [&](std::size_t i) { Value(t.box->at(const_cast<void*>(p), i), *t.element); });
                break;
            case Kind::dict:
                Group('{', '}', t.box->size(p), [&](std::size_t i) {
                    Key(t.box->key(p, i));
                    Value(t.box->at(const_cast<void*>(p), i), *t.element);
                });
                break;
            // A maybe holds one element or none, and none is written as null, which the reader
            // turns back into an empty one.
            case Kind::maybe:
                if (t.box->size(p)) Value(t.box->at(const_cast<void*>(p), 0), *t.element);
                else out += "null";
                break;
            case Kind::json: Any(As<Json>(p)); break;
            // Already JSON, so it is neither quoted nor indented anew and keeps its own spacing.
            case Kind::jsonText: out += As<JsonText>(p).text; break;
            case Kind::custom: {
                std::string text;
                t.text->write(p, text);
                AppendQuoted(out, text);
                break;
            }
            case Kind::node:
            case Kind::asset: out += "null";
        }
    }

private:
    // Without indent everything stays on one line; with it, each level adds two spaces.
    void Line() {
        if (style.indent) {
            out += '\n';
            out.append(2 * depth, ' ');
        }
    }
    void Key(std::string_view k) {
        AppendQuoted(out, k);
        out += style.indent ? ": " : ":";
    }
    // depth goes up before the items and down before the closing bracket, so the bracket lines up
    // with the line that opened the group. An empty group writes no line break and stays [] or {}.
    template <class F> void Group(char open, char close, std::size_t n, F&& each) {
        out += open;
        ++depth;
        for (std::size_t i = 0; i < n; ++i) {
            if (i) out += ',';
            Line();
            each(i);
        }
        --depth;
        if (n) Line();
        out += close;
    }
    // A value without a name falls through to the number, as does every value when names are
    // switched off. The reader accepts either form.
    void Enumeration(std::int32_t v, const Type& t) {
        if (style.enumNames)
            for (const Enumerator& e : t.enumerators)
                if (e.value == v) return AppendQuoted(out, e.name);
        AppendNumber(out, v);
    }

    JsonStyle style;
    int depth = 0;
};

}  // namespace

// Copies whole runs rather than single characters: from marks the first one not yet written. For
// a"b the run a is appended, then the escaped quote, and b follows after the loop.
void AppendQuoted(std::string& out, std::string_view s) {
    out += '"';
    std::size_t from = 0;
    for (std::size_t i = 0; i < s.size(); ++i) {
        // Has to be unsigned: where char is signed, the bytes of UTF-8 letters would be negative
        // and count as control characters. Like this they pass unchanged.
        const unsigned char c = s[i];
        if (c >= 0x20 && c != '"' && c != '\\') continue;
        out.append(s, from, i - from);
        from = i + 1;
        switch (c) {
            case '"': out += "\\\""; break;
            case '\\': out += "\\\\"; break;
            case '\n': out += "\\n"; break;
            case '\r': out += "\\r"; break;
            case '\t': out += "\\t"; break;
            case '\b': out += "\\b"; break;
            case '\f': out += "\\f"; break;
            default: {
                static constexpr char hex[] = "0123456789abcdef";
                const char u[] = {'\\', 'u', '0', '0', hex[c >> 4], hex[c & 15]};
                out.append(u, 6);
            }
        }
    }
    out.append(s, from);
    out += '"';
}

std::string WriteJson(const void* value, const Type& t, JsonStyle style) {
    Writer w(style);
    w.Value(value, t);
    // out is a member and not a local variable, so without the move it would be copied.
    return std::move(w.out);
}

}  // namespace core
