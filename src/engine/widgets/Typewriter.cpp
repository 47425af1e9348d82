/*
 * Counts letters up with real time and passes the whole part to the label until all are shown.
 */
#include "engine/widgets/Typewriter.h"

#include "engine/Time.h"

namespace engine {

void Typewriter::Enabled() { Restart(); }

void Typewriter::Restart() {
    letters = 0;
    isTyping = true;
    if (auto* label = GetNode()->Get<Label>()) label->shownLetters = 0;
}

void Typewriter::FinishNow() {
    auto* label = GetNode()->Get<Label>();
    if (label) label->shownLetters = -1;
    // isTyping is cleared before the list runs, so it runs once per typing and a handler may call
    // Restart.
    if (std::exchange(isTyping, false)) finished.Run({.node = GetNode()});
}

void Typewriter::Step() {
    auto* label = GetNode()->Get<Label>();
    if (!isTyping || !label) return;
    // The fraction is kept: 30 letters per second with steps of 0.016 add 0.48 each, showing 0, 0,
    // 1, 1, 2.
    letters += double(lettersPerSecond) * RealStep();
    label->shownLetters = std::int32_t(letters);
    if (label->shownLetters >= label->GetLetterCount()) FinishNow();
}

}  // namespace engine
