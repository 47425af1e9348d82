/*
 * Collects log lines in a queue shared by all instances and shows the newest in a label. Listen()
 * has to run first, as only its listener fills the queue.
 */
#include "devconsole/Logger.h"

#include "core/NumberText.h"
#include "devconsole/DebugInput.h"
#include "engine/Log.h"
#include "engine/Time.h"

void Logger::Listen() {
    static std::uint32_t listener = 0;
    // The static number makes further calls harmless; a second listener would queue each line
    // twice.
    if (listener || !DebugInput::IsAllowed()) return;
    listener = engine::AddLogListener([](engine::LogLevel, const std::string& line) {
        constexpr std::size_t most = 200;
        queue.push_back(core::NumberText(float(engine::GameTime())) + " - " + line);
        if (queue.size() > most) queue.pop_front();
        ++heard;
    });
}

void Logger::Close() { GetNode()->SetActive(false); }

void Logger::Step() {
    if (!DebugInput::IsAllowed()) return Close();
    // Rebuilds the text only after new lines or while the label is empty. The counter is needed
    // because the queue's size stays at 200 once it is full.
    if (std::exchange(shown, heard) == heard && !text->text.empty()) return;
    std::string lines;
    // Starts count lines before the end: 8 lines with count 5 start at 3, and 3 lines start at 0
    // instead of below it.
    for (std::size_t i = queue.size() - std::min(queue.size(), std::size_t(count)); i < queue.size(); ++i) lines += queue[i] + '\n';
    text->text = lines;
}
