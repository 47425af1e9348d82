// g++ 12 frees some temporaries of a co_await expression twice. Such values get a name before the wait:
//
//     co_await Say({.name = text});            refused
//     const Message message{.name = text};
//     co_await Say(message);
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <string_view>

#include "ProjectPaths.h"

namespace {

// Reads the sources under src as plain text and looks for co_await expressions that build a
// temporary in place. FindFault walks from just behind the keyword to the end of the expression,
// using SkipText to step over quoted text and FindEnd to step over a lambda's captures and body.
// Both helpers start on the opening character and return the position of its partner, or one at or
// past the end if there is none. The test tries FindFault on samples first, then on the files.
std::size_t SkipText(std::string_view code, std::size_t at) {
    for (const char quote = code[at++]; at < code.size() && code[at] != quote; ++at)
        if (code[at] == '\\') ++at;
    return at;
}
std::size_t FindEnd(std::string_view code, std::size_t at, char open, char close) {
    for (int depth = 0; at < code.size(); ++at) {
        if (code[at] == '"' || code[at] == '\'') at = SkipText(code, at);
        else if (code[at] == open) ++depth;
        else if (code[at] == close && --depth == 0) break;
    }
    return at;
}

// What is wrong with an expression that begins here; empty if it can be awaited.
std::string_view FindFault(std::string_view code) {
    const bool isTime = code.substr(0, code.find('(')).ends_with("Seconds");  // numbers aren't freed
    int depth = 0;
    char before = ' ';  // the last character that is no space
    for (std::size_t at = 0; at < code.size(); ++at) {
        const char c = code[at];
        // A bracket that closes more than was opened belongs to the code around the wait, as in if
        // (co_await Ask()), so the expression ends there.
        if (c == ';' || (c == ')' && --depth < 0)) return {};
        if (c == '(') ++depth;
        if (c == '?' && !isTime) return "a choice with ?:";
        if (c == '"' || c == '\'') {
            at = SkipText(code, at);
        } else if (c == '[' && (before == '(' || before == ',' || before == ' ')) {  // a lambda
            // An index such as rows[2] doesn't come here, because its bracket follows a letter.
            const std::size_t end = FindEnd(code, at, '[', ']');
            const std::string_view captured = code.substr(at + 1, end - at - 1);
            if (captured.find('=') != captured.npos || (!captured.empty() && captured[0] != '&' && captured != "this"))
                return "a lambda that captures a copy";
            // The body isn't part of what is awaited, so its braces and choices are skipped, as in
            // Save({1, 2}, done).
            at = FindEnd(code, code.find('{', end), '{', '}');
        } else if (c == '{') {
            return "a record or list in braces";
        }
        // Without spaces and line ends, a [ on a new line after a comma still counts as a lambda.
        if (c != ' ' && c != '\n') before = c;
    }
    return {};
}

TEST(House, WaitsPassNothingThatIsFreedTwice) {
    EXPECT_NE(FindFault(" Say({.name = text});"), "");
    EXPECT_NE(FindFault(" Say(Message{text});"), "");
    EXPECT_NE(FindFault(" Until([text] { return text.empty(); });"), "");
    EXPECT_NE(FindFault(" Say(isLate ? text : text + '!');"), "");
    EXPECT_EQ(FindFault(" engine::Seconds(isFast ? 1 : 2);"), "");
    EXPECT_EQ(FindFault(" Answer<bool>([&](auto done) { Save({1, 2}, done); }));"), "");
    EXPECT_EQ(FindFault(" Until([this] { return rows[2] ? isReady : true; }); x = {};"), "");

    namespace fs = std::filesystem;
    for (const auto& entry : fs::recursive_directory_iterator(fs::path(PROJECT_FOLDER) / "src")) {
        if (entry.path().extension() != ".cpp" && entry.path().extension() != ".h") continue;
        std::ifstream in(entry.path());
        const std::string text(std::istreambuf_iterator<char>(in), {});
        for (std::size_t at = text.find("co_await "); at != text.npos; at = text.find("co_await ", at + 1)) {
            // On the first line of a file rfind gives npos, and npos + 1 wraps to 0.
            const std::size_t line = text.rfind('\n', at) + 1;
            if (text.find("//", line) < at) continue;
            // co_await has 8 letters, so the text begins with the space behind it, like the
            // samples above.
            const std::string_view fault = FindFault(std::string_view(text).substr(at + 8));
            EXPECT_EQ(fault, "") << entry.path().string() << ':' << std::count(text.begin(), text.begin() + std::ptrdiff_t(at), '\n') + 1
                                 << ": name it before the wait";
        }
    }
}

}  // namespace
