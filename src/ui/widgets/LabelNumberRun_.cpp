/*
 * Counts in equal whole steps and lands exactly on the target. Run plans the steps and shows the
 * start value at once; Step advances it, and Show ends the run.
 */
#include "ui/widgets/LabelNumberRun_.h"

#include <cstdlib>

#include "engine/Time.h"
#include "foundation/text/function_string.h"

void LabelNumberRun_::Run(std::int32_t from, std::int32_t to, std::function<void()> callback) {
    m_callback = std::move(callback);
    currentValue = from;
    m_to = to;
    // In 64 bits, since the distance between two 32-bit values may not fit into 32.
    const std::int64_t way = std::int64_t(to) - from;
    const std::int32_t most = std::max(CountRunning, 1);
    const bool isShort = std::abs(way) < most;
    // From 1200 to 1450 in 20 steps adds 12 each time, reaching 1428 after 19; Show then sets
    // 1450. A distance of 3 takes 3 steps of 1, and none finishes at once.
    valuePlus = isShort ? (way >= 1 ? 1 : -1) : std::int32_t(way / most);
    m_countRunning = isShort ? std::int32_t(std::abs(way)) : most;
    currentCount = 0;
    currentTime = 0;
    isRunning = true;
    Show();
}

void LabelNumberRun_::Show() {
    const bool isDone = currentCount >= m_countRunning;
    if (isDone) currentValue = m_to;
    const std::int64_t shown = currentValue;
    ui_text->text = textBegin + (shown < 0 ? "-" : "") + function_string::WithGroups(std::abs(shown)) + textEnd;
    if (!isDone) return;
    // Cleared before the callbacks, so that a run started by one of them keeps going.
    isRunning = false;
    const auto callback = m_callback;  // a copy, since it may start the next run
    OnFinish.Run({.node = GetNode()});
    if (callback) callback();
}

void LabelNumberRun_::Step() {
    if (!isRunning) return;
    if (currentTime < TimeingPerCount) {
        currentTime += engine::GameStep();
        return;
    }
    ++currentCount;
    currentTime = 0;
    currentValue += valuePlus;
    Show();
}

void LabelNumberRun_::Enabled() {
    if (isRunTestInAwake) Run(0, 2200);
}
