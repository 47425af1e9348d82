/*
 * Reads a filter such as "C0 = 'abc' AND C1 BETWEEN 3 AND 7" once into a list of conditions, and
 * then tests rows against that list. The parser eats the text from the front and throws
 * std::invalid_argument at the first thing that doesn't fit, so a Filter that exists is complete.
 * A row matches when all conditions hold; an empty filter matches every row.
 */
#include "services/relay/Filter.h"

#include <charconv>
#include <limits>
#include <stdexcept>

namespace services::relay {
namespace {

constexpr std::size_t maxFilterBytes = 1024;

// Between calls the rest never begins with a blank, so each method can look at its first character
// at once. It views the caller's text, but what it returns are copies.
class Parser {
public:
    explicit Parser(std::string_view t) : rest(t) { Blank(); }

    bool IsAtEnd() const { return rest.empty(); }

    bool Skip(std::string_view word) {
        if (!rest.starts_with(word)) return false;
        rest.remove_prefix(word.size());
        Blank();
        return true;
    }
    void Expect(std::string_view word) {
        if (!Skip(word)) Fail("expected " + std::string(word));
    }
    std::string Column() {
        if (rest.size() < 2 || rest[0] != 'C' || rest[1] < '0' || rest[1] > '5') Fail("expected a column, C0 to C5");
        return Take(2);
    }
    std::int64_t Number() {
        std::int64_t v = 0;
        // Accepts a minus but no plus, and fails for numbers beyond 64 bits.
        const auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), v);
        if (error != std::errc{}) Fail("expected a number");
        Take(std::size_t(end - rest.data()));
        return v;
    }
    std::optional<std::string> Quoted() {
        if (!rest.starts_with('\'')) return {};
        const std::size_t end = rest.find('\'', 1);
        if (end == rest.npos) Fail("a text has no end");
        // Drops both quotes: in 'ab' the end is at 3, 4 characters are taken and 2 remain. A text
        // can't contain a quote.
        return Take(end + 1).substr(1, end - 1);
    }

private:
    [[noreturn]] void Fail(const std::string& what) const {
        throw std::invalid_argument(what + " at '" + std::string(rest.substr(0, 20)) + "'");
    }
    void Blank() {
        while (rest.starts_with(' ')) rest.remove_prefix(1);
    }
    std::string Take(std::size_t n) {
        std::string taken(rest.substr(0, n));
        rest.remove_prefix(n);
        Blank();
        return taken;
    }

    std::string_view rest;
};

}  // namespace

Filter::Filter(std::string_view text) {
    if (text.size() > maxFilterBytes) throw std::invalid_argument("the filter is too long");
    Parser parser(text);
    while (!parser.IsAtEnd()) {
        if (!conditions.empty()) parser.Expect("AND");
        Condition c{.column = parser.Column()};
        if (parser.Skip("=")) {
            c.text = parser.Quoted();
            // An empty text in quotes is still a text; only without a quote is a number read, as a
            // range of one value.
            if (!c.text) c.from = c.to = parser.Number();
        } else if (parser.Skip("<=")) {
            c.from = std::numeric_limits<std::int64_t>::min();
            c.to = parser.Number();
        } else {
            parser.Expect("BETWEEN");
            c.from = parser.Number();
            // This AND belongs to BETWEEN and is used up here, so the next one joins conditions.
            // Both ends are included.
            parser.Expect("AND");
            c.to = parser.Number();
        }
        conditions.push_back(std::move(c));
    }
}

bool Filter::Matches(const Column& column) const {
    for (const Condition& c : conditions) {
        // A column that the row doesn't have fails the condition, as does a value of the other
        // kind: the text "5" doesn't match = 5.
        const wire::Value* v = column(c.column);
        if (!v) return false;
        if (c.text ? v->kind != wire::ValueKind::text || v->text != *c.text : !v->IsNumber() || v->whole < c.from || v->whole > c.to)
            return false;
    }
    return true;
}

}  // namespace services::relay
