/*
 * Decides before which letters a line may begin. Plain ASCII text is settled by a simple rule; for
 * other text FindLineBreaks builds UTF-16 for ICU, takes over its line boundaries and then lets
 * the Thai and Chinese passes remove some of them. Those passes add no breaks. The two ICU
 * iterators are shared and refer to the text of the current call, so calls must not overlap.
 */
#include "engine/text/LineBreaks.h"

#include <unicode/ubrk.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <cctype>

#include "engine/Log.h"

namespace engine {
namespace {

UBreakIterator* OpenBreaker(UBreakIteratorType type) {
    UErrorCode error = U_ZERO_ERROR;
    UBreakIterator* made = ubrk_open(type, "en", nullptr, 0, &error);
    if (U_FAILURE(error)) LogWarning(std::string("lines break at spaces only: ") + u_errorName(error));
    return U_FAILURE(error) ? nullptr : made;
}
UBreakIterator* GetBreaker() {
    // Opened once. A failure is kept as null, so it is logged a single time and callers have to
    // check for it.
    static UBreakIterator* breaker = OpenBreaker(UBRK_LINE);
    return breaker;
}
UBreakIterator* GetWordBreaker() {
    static UBreakIterator* breaker = OpenBreaker(UBRK_WORD);
    return breaker;
}

bool IsHangul(char32_t c) { return (c >= 0xAC00 && c < 0xD7A4) || (c >= 0x1100 && c < 0x1200); }
bool IsChinese(char32_t c) { return c >= 0x4E00 && c < 0xA000; }
bool IsPlain(char32_t c) { return c < 0x80; }
bool IsThai(char32_t c) { return c >= 0xE00 && c < 0xE80; }

// The dictionary splits unknown words into fragments: one consonant, or two that end silently. They stay with their neighbours.
void KeepThaiWords(const std::vector<Letter>& letters, std::vector<bool>& breaks) {
    constexpr char32_t lastConsonant = 0xE2E, silent = 0xE4C;
    for (std::size_t from = 0, to = 0; from < letters.size(); from = to) {
        // from and to enclose one piece between two breaks; end leaves out its trailing spaces.
        for (to = from + 1; to < letters.size() && !breaks[to];) ++to;
        std::size_t end = to;
        while (end > from && letters[end - 1].code == ' ') --end;
        if (end == from || !IsThai(letters[from].code)) continue;
        // Looks across exactly one space: in "5 " and a Thai word, the break before the word is
        // removed.
        const char32_t before = from > 1 && letters[from - 1].code == ' ' ? letters[from - 2].code : 0;
        if (IsPlain(before) && std::isdigit(int(before))) breaks[from] = false;  // a counted word stays with its number
        const bool isAlone = end - from == 1 && letters[from].code <= lastConsonant;
        const bool isSilent = end - from <= 3 && letters[end - 1].code == silent;
        if ((isAlone || isSilent) && from > 0 && IsThai(letters[from - 1].code)) breaks[from] = false;
        // With no space behind it, a lone consonant is tied to the next piece too, so pieces of 4,
        // 1 and 3 letters become one of 8.
        if (isAlone && end == to && to < letters.size() && IsThai(letters[to].code)) breaks[to] = false;
    }
}

// A line may end after any Chinese letter, but reads better when it ends after a word.
void KeepChineseWords(const std::vector<Letter>& letters, const std::vector<UChar>& text, const std::vector<std::size_t>& letterOf,
                      std::vector<bool>& breaks) {
    if (std::ranges::none_of(letters, [](const Letter& l) { return IsChinese(l.code); }) || !GetWordBreaker()) return;
    UErrorCode error = U_ZERO_ERROR;
    ubrk_setText(GetWordBreaker(), text.data(), int32_t(text.size()), &error);
    if (U_FAILURE(error)) return;
    for (std::size_t at = 1; at < text.size(); ++at) {
        const std::size_t letter = letterOf[at];
        const bool isBetween = letter > 0 && IsChinese(letters[letter - 1].code) && IsChinese(letters[letter].code);
        if (isBetween && !ubrk_isBoundary(GetWordBreaker(), int32_t(at))) breaks[letter] = false;
    }
}

}  // namespace

std::vector<bool> FindLineBreaks(const std::vector<Letter>& letters) {
    // Entry i is the break before letter i, and the extra one is the end of the text. "a-b" gives
    // a break at 2.
    std::vector<bool> breaks(letters.size() + 1, false);
    bool allPlain = true;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        allPlain = allPlain && IsPlain(letters[i].code);
        breaks[i + 1] = letters[i].code == ' ' || letters[i].code == '\n' || letters[i].code == '-';
    }
    // The marks made so far are also the answer when ICU can't be used.
    if (allPlain || !GetBreaker()) return breaks;

    std::vector<UChar> text;
    std::vector<std::size_t> letterOf;
    for (std::size_t i = 0; i < letters.size(); ++i) {
        UChar units[2];
        int32_t count = 0;
        // Codes above 0xFFFF take two units, so letterOf leads from units back to letters: U+1F600
        // and "a" give 0, 0, 1 and then 2 for the end.
        U16_APPEND_UNSAFE(units, count, letters[i].code);
        for (int32_t u = 0; u < count; ++u) {
            text.push_back(units[u]);
            letterOf.push_back(i);
        }
    }
    // ICU reports the end of the text as a boundary too, and that needs an entry.
    letterOf.push_back(letters.size());
    UErrorCode error = U_ZERO_ERROR;
    ubrk_setText(GetBreaker(), text.data(), int32_t(text.size()), &error);
    if (U_FAILURE(error)) return breaks;
    breaks.assign(letters.size() + 1, false);
    for (int32_t at = ubrk_first(GetBreaker()); at != UBRK_DONE; at = ubrk_next(GetBreaker())) {
        const std::size_t letter = letterOf[std::size_t(at)];
        // ICU allows a break between any two Korean syllables; without this, words would be torn
        // apart.
        const bool insideKorean =
            letter > 0 && letter < letters.size() && IsHangul(letters[letter - 1].code) && IsHangul(letters[letter].code);
        breaks[letter] = letter > 0 && !insideKorean;
    }
    KeepThaiWords(letters, breaks);
    KeepChineseWords(letters, text, letterOf, breaks);
    return breaks;
}

}  // namespace engine
