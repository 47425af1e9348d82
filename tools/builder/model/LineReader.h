// Takes the words of a recipe line one by one. What is missing or wrong throws BadLine.
#pragma once
#include <charconv>
#include <optional>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

namespace builder {

struct BadLine : std::runtime_error {
    using std::runtime_error::runtime_error;
};

// A word that begins with # begins a comment.
inline std::vector<std::string> SplitWords(const std::string& line) {
    std::istringstream in(line);
    std::vector<std::string> words;
    for (std::string word; in >> word && word[0] != '#';) words.push_back(word);
    return words;
}

class LineReader {
public:
    explicit LineReader(std::vector<std::string> w) : words(std::move(w)) {}

    bool AtEnd() const { return next == words.size(); }
    std::string Word(const char* what) {
        if (AtEnd()) throw BadLine(std::string("expected ") + what + " at the end of the line");
        return words[next++];
    }
    std::string Peek() const { return AtEnd() ? "" : words[next]; }
    // The next word when it is this one.
    bool Take(const char* word) { return !AtEnd() && words[next] == word && ++next; }
    float Number(const char* what) {
        const std::string word = Word(what);
        const std::optional<float> number = AsNumber(word);
        if (!number) throw BadLine(std::string("expected ") + what + ", found " + word);
        return *number;
    }
    // All numbers up to the next other word.
    std::vector<float> Numbers() {
        std::vector<float> numbers;
        for (; !AtEnd(); ++next) {
            const std::optional<float> number = AsNumber(words[next]);
            if (!number) break;
            numbers.push_back(*number);
        }
        return numbers;
    }
    void End() const {
        if (!AtEnd()) throw BadLine("unexpected " + words[next]);
    }

    static std::optional<float> AsNumber(std::string_view word) {
        float number = 0;
        const auto [end, fault] = std::from_chars(word.data(), word.data() + word.size(), number);
        if (fault != std::errc() || end != word.data() + word.size() || !(number > -1e6f && number < 1e6f)) return {};
        return number;
    }

private:
    std::vector<std::string> words;
    std::size_t next = 0;
};

}  // namespace builder
