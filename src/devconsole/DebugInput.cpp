/*
 * Watches keys, pointer and touches for the gestures that open the developers' tools, and keeps a
 * running log of how long steps take. Wake registers the instance and sets the first time mark;
 * Step then reads the input each frame and ends with WatchFingers. The timing methods share that
 * mark, the sums and the collected text, which Show puts on a label if there is one.
 */
#include "devconsole/DebugInput.h"

#include "core/NumberText.h"
#include "devconsole/DebugContentGUI.h"
#include "devconsole/DebugingPopup.h"
#include "devconsole/Junk.h"
#include "devconsole/Logger.h"
#include "engine/Template.h"
#include "engine/input/Input.h"
#include "engine/widgets/Root.h"
#include "foundation/log/LogTools.h"
#include "foundation/settings/GameSetting.h"
#include "foundation/text/String.h"
#include "foundation/time/Timmer.h"

namespace {

constexpr const char* hold = "holddebug";

// The view is created when first shown and kept in the caller's reference; hiding only deactivates
// it, and hiding one that was never shown creates nothing.
void ShowView(engine::Ref<engine::Node>& view, std::string_view source, bool isActive) {
    if (!view && isActive && engine::Root::Get()) {
        view = engine::Instantiate(engine::Load<engine::Template>(source));
        view->SetParent(engine::Root::Get()->GetNode(), false);
    }
    if (view) view->SetActive(isActive);
}

}  // namespace

bool DebugInput::IsAllowed() {
    const GameSetting& setting = GameSetting::setting();
    return setting.zarnikSetting.BuildType == BuildType::development || setting.IsCmdProduction;
}

DebugInput* DebugInput::debugInput() {
    // Covers calls that come before Wake has set the instance.
    if (!m_debugInput) m_debugInput = engine::FindFirst<DebugInput>();
    return m_debugInput.Get();
}

bool DebugInput::IsDebugShift() { return isCanDebugShift && IsAllowed() && debugInput() && debugInput()->isDebugShift; }

void DebugInput::Wake() {
    m_debugInput = this;
    InitDebug();
    Logger::Listen();
}

void DebugInput::Step() {
    if (!IsAllowed()) return;
    // Read before the pointer, so that a click in the same frame sees the current state of the
    // key.
    isDebugShift = engine::IsKeyHeld(engine::Key::shift);
    // Open would replace a console that is already there, and the half-typed line with it.
    if (engine::IsKeyPressed(engine::Key::f1) && !DebugContentGUI::isDisplay()) DebugContentGUI::Open(true);
    if (engine::IsPointerPressed(engine::PointerButton::secondary))
        doubleClick.OnEnter([] {
            if (IsDebugShift()) DebugingPopup::OnRoom();
        });
    WatchFingers();
}

void DebugInput::WatchFingers() {
    // One finger fewer or more ends the hold. The timer keeps running but finds `isHold` false and
    // does nothing.
    if (engine::GetTouches().size() != 2) return void(isHold = false);
    if (std::exchange(isHold, true)) return;
    // Stops the timer of a broken hold. With fingers down at 0, up at 2 and down again at 3, the
    // old one would otherwise fire at 6, after a hold of only 3; the new one fires at 9.
    Service::Timmer::StopAndDelete(hold);
    Service::Timmer::Wait(6, GetNode(), [this] {
        if (std::exchange(isHold, false)) DebugContentGUI::Open(true);
    })->ID = hold;
}

void DebugInput::OnOpenRuntimeInspecetor(bool isActive) {
    if (IsAllowed()) ShowView(RuntimeInspecetor, "Prefabs/System/cmd/RuntimeInspecetor", isActive);
}
void DebugInput::OnOpenLogRuntime(bool isActive) {
    if (!IsAllowed()) return;
    LogTools::log().ForceOpenLogDebug();
    ShowView(Log, "Prefabs/System/cmd/Log", isActive);
}

// ---- timing of steps

engine::Label* DebugInput::lbdebug() { return Junk::j() ? Junk::j()->lbdebug.Get() : nullptr; }

// The text is collected even without a label, so one that turns up later shows the earlier lines
// too.
void DebugInput::Show(const std::string& line) {
    m_sumtext += line;
    if (engine::Label* label = lbdebug()) label->text = m_sumtext;
}

void DebugInput::InitDebug() { m_debugTime = double(engine::WallClock()) / 1000; }

void DebugInput::LogDebugTiming(const std::string& header, const std::string& tagsum) {
    const double span = double(engine::WallClock()) / 1000 - m_debugTime;
    // Moves the mark so that the next span begins here; the time spent on the label below counts
    // towards the next step. A mark of 10 and a clock of 12500 give a span of 2.5.
    InitDebug();
    Show("->  " + header + " : " + core::NumberText(span) + " \n");
    // Only tagged steps get a sum of their own, while the total takes in every step.
    if (!tagsum.empty()) m_sumtotal[tagsum] += span;
    m_totaltime += span;
}
void DebugInput::logtotaltime() { Show("===========   TOTAL > " + core::NumberText(m_totaltime) + "  ===========\n"); }
void DebugInput::logsum(const std::string& header) {
    // Looks the tag up without creating it, so an unknown one writes nothing.
    if (const auto sum = m_sumtotal.find(header); sum != m_sumtotal.end())
        Show("========= [SUM] >  " + header + " : " + core::NumberText(sum->second) + " =========\n");
}
void DebugInput::CopyText() {
    if (const engine::Label* label = lbdebug()) Service::String::Copy(label->text);
}
