/*
 * Checks typed text for banned words, or replaces them, in a background job. Loading builds a new
 * word list and swaps it in; each request captures the list current at its start, and its outcome
 * reaches the caller through a callback. Text of a single letter is handled apart from longer text
 * throughout.
 */
#include "gamedata/language/KeywordBanned.h"

#include <algorithm>
#include <memory>
#include <vector>

#include "core/Letters.h"
#include "core/Utf8.h"
#include "foundation/jobs/Task.h"

namespace {

struct Words {
    std::vector<std::string> words, singlewords;  // in the order of the table, each once, in small letters
};
// Replaced as a whole when the table loads; running searches keep the old one.
std::shared_ptr<const Words> current = std::make_shared<Words>();

// Code points from 0x10000 up, such as most emoji, do not count as single, so they are searched
// for inside text like whole words.
bool IsSingle(std::string_view text) {
    const std::u32string letters = core::ToCodePoints(text);
    return letters.size() == 1 && letters[0] < 0x10000;
}

void AddOnce(std::vector<std::string>& list, const std::string& word) {
    if (std::find(list.begin(), list.end(), word) == list.end()) list.push_back(word);
}

// A single letter must equal a banned one; longer text need only contain a banned word. The result
// is the word from the table, not what was typed.
std::optional<std::string> Find(const Words& banned, const std::string& typed) {
    const std::string text = core::ToLower(typed);
    const bool isSingle = IsSingle(text);
    for (const std::string& word : isSingle ? banned.singlewords : banned.words)
        if (isSingle ? text == word : text.find(word) != std::string::npos) return word;
    return {};
}

// The search resumes behind each replacement, so a replacement that contains the banned word
// cannot loop forever. With "abc" banned and "**" as replacement, "xABCx" matches at 1, becomes
// "x**x", and the search goes on at 3.
std::string Replace(const Words& banned, std::string text, const std::string& replacement) {
    if (IsSingle(text)) return Find(banned, text) ? replacement : text;
    for (const std::string& word : banned.words)
        for (std::size_t at = core::ToLower(text).find(word); at != std::string::npos;
             at = core::ToLower(text).find(word, at + replacement.size()))
            text.replace(at, word.size(), replacement);
    return text;
}

}  // namespace

void KeywordBanned::InitDataTable(const GameDataTable& table) {
    auto banned = std::make_shared<Words>();
    for (const GameData& row : table.GetTable()) {
        const std::string word = core::ToLower(row.GetValue("Word"));
        if (word.empty()) continue;
        if (!IsSingle(word)) {
            AddOnce(banned->words, word);
            continue;
        }
        AddOnce(banned->singlewords, word);
        // In longer text a single letter counts only beside a space: a banned "x" catches "a x"
        // but not "axe".
        for (const std::string& padded : {' ' + word, word + ' ', ' ' + word + ' '}) AddOnce(banned->words, padded);
    }
    current = std::move(banned);
}

// The callback gets an empty optional when nothing is banned. If the job was not done, it gets the
// whole text as if that were banned.
void KeywordBanned::IsVerify(std::string_view text, std::function<void(const std::optional<std::string>&)> callback) {
    auto found = std::make_shared<std::optional<std::string>>();
    Service::Task::RunJob([banned = current, text = std::string(text), found] { *found = Find(*banned, text); },
                          [found, text = std::string(text), callback = std::move(callback)](bool isDone) {
                              callback(isDone ? *found : text);
                          });
}

// The job edits the shared string in place. If it was not done, the replacement stands for the
// whole text, so unchecked text is never passed on.
void KeywordBanned::BanWord(std::string_view text, std::string_view replacement, std::function<void(const std::string&)> callback) {
    auto out = std::make_shared<std::string>(text);
    Service::Task::RunJob([banned = current, out, replacement = std::string(replacement)] { *out = Replace(*banned, *out, replacement); },
                          [out, replacement = std::string(replacement), callback = std::move(callback)](bool isDone) {
                              callback(isDone ? *out : replacement);
                          });
}
