/*
 * Start waits, then hands the label's text to OnStart, whose repeating timer rewrites the label
 * from that saved text, so dots don't pile up.
 */
#include "ui/widgets/LastDotParagraphRuning.h"

void LastDotParagraphRuning::Start() {
    Service::Timmer::Wait(WaitTimeBeforeRunning, GetNode(), [this] {
        if (const auto* label = GetNode()->Get<engine::Label>()) OnStart(label->text);
    });
}

void LastDotParagraphRuning::OnStart(const std::string& text) {
    engine::Ref<engine::Label> label = GetNode()->Get<engine::Label>();
    if (!label) return;
    // Otherwise two timers would write to the same label.
    if (runtime) runtime->StopAndDelete();
    runtime = Service::Timmer::WaitInfinity(Speed, GetNode(), [this, label, text](AddOn::Timmer& timer) {
        if (timer.roundRunning > DotCount) timer.roundRunning = 0;
        label->text = text + std::string(std::size_t(timer.roundRunning), '.');
    });
}
