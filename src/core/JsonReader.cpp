/*
 * Reads JSON text straight into a value in memory, steered by the Type that describes it. ReadJson
 * makes a Reader and calls Whole, and Value then picks a branch by kind, coming back to itself
 * through Members and Items for nested data. Any fills a free-form Json instead, and Skip passes
 * over what has no place in the value. They share the cursor p, the nesting depth, the path for
 * error messages and one scratch buffer for texts with escapes. Errors end in Fail, which throws,
 * so the value may then be partly filled.
 */
#include <charconv>
#include <cmath>
#include <limits>
#include <unordered_map>
#include <utility>

#include "core/Json.h"
#include "core/Letters.h"
#include "core/NumberText.h"
#include "core/Utf8.h"

namespace core {
namespace {

// The cast is unchecked: the kind in the Type has to agree with what p really points to.
template <class T> T& As(void* p) { return *static_cast<T*>(p); }

class Reader {
public:
    Reader(std::string_view t, JsonReading h) : text(t), how(h), p(t.data()), end(t.data() + t.size()) {}

    void Whole(void* v, const Type& t) {
        Value(v, t);
        Blank();
        if (p != end) Fail("text after the end");
    }

private:
    // One step on the way to the current value: a field name, or an index when the name has a null
    // data pointer.
    struct Step {
        std::string_view name;
        std::size_t index;
    };

    // Rows and columns are counted only here, from the start of the text to p, so normal reading
    // costs nothing extra. Columns count bytes from 1. A path of "units", index 2 and "name" is
    // written as units[2].name.
    [[noreturn]] void Fail(std::string_view what) const {
        std::size_t row = 1, column = 1;
        for (const char* q = text.data(); q < p; ++q) {
            ++column;
            if (*q == '\n') {
                ++row;
                column = 1;
            }
        }
        std::string m = std::string(how.file) + ':' + std::to_string(row) + ':' + std::to_string(column) + ": ";
        for (std::size_t i = 0; i < path.size(); ++i)
            if (path[i].name.data()) {
                m += i ? "." : "";
                m += path[i].name;
            } else {
                m += '[' + std::to_string(path[i].index) + ']';
            }
        if (!path.empty()) m += ": ";
        throw std::runtime_error(m += what);
    }
    void Blank() {
        while (p < end && (*p == ' ' || *p == '\n' || *p == '\r' || *p == '\t')) ++p;
    }
    // Gives '\0' at the end of the text, so callers can compare or switch without checking the
    // bounds themselves.
    char Next() {
        Blank();
        return p < end ? *p : '\0';
    }
    bool Take(char c) {
        if (Next() != c || p >= end) return false;
        ++p;
        return true;
    }
    void Need(char c) {
        if (!Take(c)) Fail(std::string("expected '") + c + "'");
    }
    // Moves p only on a match. What follows the word is not looked at: in "truex" the x fails at
    // the next thing expected.
    bool Word(std::string_view w) {
        Blank();
        if (std::string_view(p, end - p).substr(0, w.size()) != w) return false;
        p += w.size();
        return true;
    }

    unsigned Hex4() {
        unsigned v = 0;
        // All four characters have to be used up: "12G4" stops after two and is refused.
        if (end - p < 4 || std::from_chars(p, p + 4, v, 16).ptr != p + 4) Fail("bad \\u escape");
        p += 4;
        return v;
    }
    // p stands behind the backslash, and Text has made sure that a character is there. A character
    // without a case of its own, such as a quote or a slash, stands for itself.
    void Escaped() {
        switch (const char c = *p++) {
            case 'n': scratch += '\n'; break;
            case 't': scratch += '\t'; break;
            case 'r': scratch += '\r'; break;
            case 'b': scratch += '\b'; break;
            case 'f': scratch += '\f'; break;
            case 'u': {
                unsigned u = Hex4();
                // Characters beyond 16 bits come as two escapes: D83D and DE00 give 0x10000 +
                // (0x3D << 10) + 0x200 = 0x1F600. If the second is no low half, p goes back so
                // that it is read on its own, and the lone first half becomes U+FFFD.
                if (u >= 0xD800 && u < 0xDC00 && end - p >= 6 && p[0] == '\\' && p[1] == 'u') {
                    const char* back = p;
                    p += 2;
                    const unsigned low = Hex4();
                    if (low >= 0xDC00 && low < 0xE000) u = 0x10000 + ((u - 0xD800) << 10) + (low - 0xDC00);
                    else p = back;
                }
                AppendCodePoint(scratch, u >= 0xD800 && u < 0xE000 ? 0xFFFD : u);
                break;
            }
            default: scratch += c;
        }
    }
    // A text without a backslash is returned as a view into the input, with no copy. At the first
    // backslash, the part read so far goes into scratch and the rest is added there.
    std::string_view Text() {  // valid until the next call
        Need('"');
        const char* from = p;
        while (p < end && *p != '"' && *p != '\\') ++p;
        if (p < end && *p == '"') return {from, std::size_t(p++ - from)};
        scratch.assign(from, p);
        while (p < end && *p != '"') {
            // A backslash as the very last character brings p to the end, which stops the loop and
            // is reported below.
            if (*p != '\\') scratch += *p++;
            else if (++p < end) Escaped();
        }
        if (p == end) Fail("text without end");
        ++p;
        return scratch;
    }
    template <class T> T Number() {
        Blank();
        T v{};
        // The quoted words are how AppendNumber in the writer puts values for which JSON has no
        // number.
        if constexpr (std::is_floating_point_v<T>)
            for (auto [word, value] : {std::pair{"\"NaN\"", std::numeric_limits<T>::quiet_NaN()},
                                       {"\"Infinity\"", std::numeric_limits<T>::infinity()},
                                       {"\"-Infinity\"", -std::numeric_limits<T>::infinity()}})
                if (Next() == '"' && Word(word)) return value;
        auto r = std::from_chars(p, end, v);
        if constexpr (std::is_floating_point_v<T>)
            if (r.ptr != p && r.ptr[-1] > '9') Fail("expected a number");  // from_chars takes "inf" and "nan"
        if constexpr (std::is_same_v<T, double>)
            if (r.ec == std::errc::result_out_of_range) {
                // from_chars stores nothing when a double is out of range. ReadNumber settles it:
                // 1e999 becomes the largest double and 1e-999 becomes 0.
                v = ReadNumber({p, r.ptr}).value_or(0);
                r.ec = {};
            }
        if (r.ec == std::errc::result_out_of_range) Fail("the number is too large");
        if (r.ec != std::errc{}) Fail("expected a number");
        if constexpr (std::is_integral_v<T>)
            if (r.ptr < end && (*r.ptr == '.' || *r.ptr == 'e' || *r.ptr == 'E')) {
                // Reading an integer stops at the point or exponent, so the text is read again as
                // a double: 1e3 and 5.0 are accepted, 1.5 is not. The limit of 9e15 lies just
                // below 2^53, up to which a double holds every whole number exactly.
                double d = 0;
                r = std::from_chars(p, end, d);
                if (r.ec != std::errc{} || std::nearbyint(d) != d || std::abs(d) > 9e15 || d > double(std::numeric_limits<T>::max()) ||
                    d < double(std::numeric_limits<T>::min()))
                    Fail("expected a whole number");
                v = static_cast<T>(d);
            }
        p = r.ptr;
        return v;
    }
    // Each level of nesting uses the call stack, so the depth is limited. Empty lists and objects
    // return before this and do not count.
    void Deeper() {
        if (++depth > how.maxDepth) Fail("nested too deeply");
    }
    // Reads only the keys; the callback has to read the colon and the value. As k may lie in
    // scratch, the callback must be done with it before it reads the value, because the next Text
    // call can overwrite it.
    template <class F> void Members(F&& each) {
        Need('{');
        if (Take('}')) return;
        Deeper();
        do {
            Blank();
            const std::string_view k = Text();
            each(k);
        } while (Take(','));
        --depth;
        Need('}');
    }
    template <class F> void Items(F&& each) {
        Need('[');
        if (Take(']')) return;
        Deeper();
        std::size_t i = 0;
        path.push_back({});
        do {
            // Looked up anew for each item, because steps pushed while reading an item can move
            // the vector's memory.
            path.back().index = i++;
            each();
        } while (Take(','));
        path.pop_back();
        --depth;
        Need(']');
    }
    // Still parses what it passes over, so broken JSON or too deep nesting is an error even in an
    // unknown field.
    void Skip() {
        switch (Next()) {
            case '{': Members([&](std::string_view) { Need(':'); Skip(); }); break;
            case '[': Items([&] { Skip(); }); break;
            case '"': Text(); break;
            default:
                if (!Word("true") && !Word("false") && !Word("null")) Number<double>();
        }
    }
    // keys and items run in parallel. A repeated key keeps its first place and takes the last
    // value: a:1, b:2, a:3 gives the keys a, b with the items 3, 2.
    void AnyObject(Json& j) {
        std::unordered_map<std::string, std::size_t> seen;  // only for large objects: a scan is quicker for small ones
        Members([&](std::string_view k) {
            std::size_t i = 0;
            if (j.keys.size() < 16) {
                while (i < j.keys.size() && j.keys[i] != k) ++i;
            } else {
                // Filled once, when the object already has 16 keys. After that, try_emplace either
                // finds the key's index or notes the index it is about to get, which is the
                // current number of keys.
                if (seen.empty())
                    for (std::size_t n = 0; n < j.keys.size(); ++n) seen.emplace(j.keys[n], n);
                i = seen.try_emplace(std::string(k), j.keys.size()).first->second;
            }
            if (i == 0 && j.keys.empty()) {
                j.keys.reserve(4);
                j.items.reserve(4);
            }
            if (i == j.keys.size()) {
                j.keys.emplace_back(k);
                j.items.emplace_back();
            }
            Need(':');
            Any(j.items[i]);
        });
    }
    // Written into the value in place: this is on the path of every event of a match.
    void Any(Json& j) {
        // A repeated key leads here with the earlier value still in j, so that has to go first. It
        // also means that null needs no further work below.
        if (!j.IsNull()) j = {};
        switch (Next()) {
            case '{': j.is = Json::Is::object; AnyObject(j); return;
            case '[': j.is = Json::Is::list; Items([&] { Any(j.items.emplace_back()); }); return;
            case '"': j.is = Json::Is::text; j.text = Text(); return;
            default: break;
        }
        if (Word("null")) return;
        j.flag = Word("true");
        if (j.flag || Word("false")) {
            j.is = Json::Is::flag;
            return;
        }
        const char* from = p;
        const double d = Number<double>();
        // 7 becomes whole, 7.0 and 7e0 become number. Digits that do not fit into j.whole also end
        // up as number, with the double read above.
        const bool isWhole = std::string_view(from, p - from).find_first_of(".eE") == std::string_view::npos &&
                             std::from_chars(from, p, j.whole).ec == std::errc{};
        j.is = isWhole ? Json::Is::whole : Json::Is::number;
        if (!isWhole) j.number = d;
    }
    // next is a guess that the keys come in the order of the fields, which then costs one
    // comparison for each key. A miss scans all fields and moves the guess behind the match. Exact
    // names win over those that differ in case.
    const Field* Find(const Type& t, std::string_view k, std::size_t& next) const {
        if (next < t.fields.size() && t.fields[next].name == k) return &t.fields[next++];  // written in order, read in order
        for (std::size_t i = 0; i < t.fields.size(); ++i)
            if (t.fields[i].name == k) {
                next = i + 1;
                return &t.fields[i];
            }
        if (how.anyCase)
            for (const Field& f : t.fields)
                if (SameButCase(f.name, k)) return &f;
        return nullptr;
    }
    // Fields that the text does not mention keep what they held before, and keys without a field
    // are skipped.
    void RecordValue(void* v, const Type& t) {
        std::size_t next = 0;
        Members([&](std::string_view k) {
            const Field* f = Find(t, k, next);
            Need(':');
            if (!f) return Skip();
            // Takes the name from the field, not k, whose characters may be overwritten while the
            // value is read.
            path.push_back({f->name, 0});
            Value(static_cast<char*>(v) + f->offset, *f->type);
            path.pop_back();
        });
    }
    // Accepts both forms that the writer produces: a number, stored as it is, or a name, which has
    // to match exactly.
    void EnumValue(void* v, const Type& t) {
        if (Next() != '"') {
            As<std::int32_t>(v) = Number<std::int32_t>();
            return;
        }
        const std::string_view s = Text();
        for (const Enumerator& e : t.enumerators)
            if (e.name == s) {
                As<std::int32_t>(v) = std::int32_t(e.value);
                return;
            }
        Fail("no such value: " + std::string(s));
    }
    void Value(void* v, const Type& t) {
        // The two JSON kinds are left out because null is a value of its own for them. Otherwise
        // null empties a container, a maybe or a text, and leaves a plain number, flag or record
        // as it was.
        if (Next() == 'n' && t.kind != Kind::json && t.kind != Kind::jsonText && Word("null")) {
            if (t.box) t.box->clear(v);
            else if (t.kind == Kind::text) As<std::string>(v).clear();
            return;
        }
        switch (t.kind) {
            case Kind::flag:
                if (Word("true")) As<bool>(v) = true;
                else if (Word("false")) As<bool>(v) = false;
                else Fail("expected true or false");
                break;
            case Kind::i32: As<std::int32_t>(v) = Number<std::int32_t>(); break;
            case Kind::i64: As<std::int64_t>(v) = Number<std::int64_t>(); break;
            case Kind::f32: As<float>(v) = Number<float>(); break;
            case Kind::f64: As<double>(v) = Number<double>(); break;
            case Kind::text:
                if (Next() != '"') Fail("expected a text");
                As<std::string>(v) = Text();
                break;
            case Kind::enumeration: EnumValue(v, t); break;
            case Kind::record: RecordValue(v, t); break;
            // Cleared first, so the list read replaces the old one. Each slot is filled before the
            // next add, so it need not stay valid while the container grows.
            case Kind::list: t.box->clear(v); Items([&] { Value(t.box->add(v, {}), *t.element); }); break;
            case Kind::dict:
                t.box->clear(v);
                Members([&](std::string_view k) {
                    void* slot = t.box->add(v, k);
                    Need(':');
                    Value(slot, *t.element);
                });
                break;
            // Only reached with a value present, since null was dealt with at the top.
            case Kind::maybe: Value(t.box->add(v, {}), *t.element); break;
            case Kind::json: Any(As<Json>(v)); break;
            case Kind::jsonText: {
                Blank();
                // Taken after the blanks, so the stored text begins with the value itself. Skip
                // checks the syntax and leaves p right behind the value; the characters between
                // are kept unchanged.
                const char* from = p;
                const int outside = std::exchange(depth, 0);  // a text that is valid alone is also valid in a list
                Skip();
                depth = outside;
                As<JsonText>(v).text.assign(from, p);
                break;
            }
            case Kind::custom:
                if (Next() != '"' || !t.text->read(v, Text())) Fail("cannot read this as " + std::string(t.name));
                break;
            // The JSON for these kinds is checked and passed over, and v is not touched.
            case Kind::node:
            case Kind::asset: Skip();
        }
    }

    std::string_view text;
    JsonReading how;
    const char* p;
    const char* end;
    int depth = 0;
    std::vector<Step> path;
    std::string scratch;
};

}  // namespace

void ReadJson(std::string_view text, void* value, const Type& t, JsonReading how) { Reader(text, how).Whole(value, t); }

}  // namespace core
