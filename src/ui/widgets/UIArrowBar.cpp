/*
 * Moves a selection through a list of texts. The arrows, SetIndex and SetValue all end in
 * OnChange, which alone changes m_index, updates the label and tells listeners.
 */
#include "ui/widgets/UIArrowBar.h"

#include "engine/Log.h"

void UIArrowBar::OnChange(std::int32_t index, bool isTrigger) {
    engine::LogInfo("index : " + std::to_string(index));
    const auto count = std::int32_t(Contents.size());
    const bool isInside = index >= 0 && index < count;
    if (count == 0 || (!isInside && barStyle == BarStyle::Once)) return;
    // In a loop of three, -1 becomes 2 and 3 becomes 0.
    m_index = isInside ? index : index < 0 ? count - 1 : 0;
    if (ui_lbname) ui_lbname->text = Contents[std::size_t(m_index)];
    if (isTrigger) EventChange.Run({.node = GetNode(), .number = double(m_index)});
    isInit = true;
}

std::string UIArrowBar::GetValue() const { return std::size_t(m_index) < Contents.size() ? Contents[std::size_t(m_index)] : std::string(); }
void UIArrowBar::SetValue(std::string_view value) {
    const auto found = std::ranges::find(Contents, value);
    OnChange(found == Contents.end() ? -1 : std::int32_t(found - Contents.begin()), true);
}

void UIArrowBar::Start() {
    // Keeps a selection made before Start; otherwise shows the first option without running
    // EventChange.
    if (!isInit) OnChange(0, false);
}
