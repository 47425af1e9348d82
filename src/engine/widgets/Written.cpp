/*
 * Shows a text whole if it fits, otherwise drops letters from its end until the label shows the
 * rest with "…" or one letter is left.
 */
#include "engine/widgets/Written.h"

#include <algorithm>

#include "core/Utf8.h"

void engine::ShowWritten(Label& label, const std::string& text, std::size_t mostLetters) {
    label.hasMarks = false;
    label.smallest = std::max(label.smallest, 0.8f);
    label.text = text;
    std::u32string letters = core::ToCodePoints(text);
    if (letters.size() <= mostLetters && label.GetShownText() == text) return;
    // One more than allowed, because the loop drops a letter before its first try: with a limit of
    // 100, 150 letters become 101, then 100.
    letters.resize(std::min(letters.size(), mostLetters + 1));
    do {
        letters.pop_back();
        label.text = core::ToUtf8(letters) + "…";
    } while (letters.size() > 1 && label.GetShownText() != label.text);
}
