/*
 * The same class serves as the master of a tab bar and as each of its tabs. InitTap() makes the
 * master known to its tabs; OnTap() on a tab then calls SelectTap() there, which restyles the tabs
 * and tells the callback the ID of the selected one.
 */
#include "ui/lists/UITaps.h"

#include "engine/Log.h"
#include "ui/lists/Choice.h"

void UITaps::InitTap(callback told) {
    m_callback = std::move(told);
    for (const auto& tab : tapMain.TapObjects)
        if (tab) tab->m_master = this;
    UITaps* first = m_selector.Get();
    // A default ID that no tab has selects nothing.
    if (!tapMain.tapIDDefault.empty()) first = Find(tapMain.tapIDDefault);
    else if (!tapMain.TapObjects.empty()) first = tapMain.TapObjects.front().Get();
    // This runs the callback too, so the screen hears of the initial tab as of a tapped one.
    if (first) SelectTap(*first);
    m_isInit = true;
}

void UITaps::SelectTap(UITaps& tab) {
    // Unselected first, so that a t_root shared with the selected tab ends up active.
    for (const auto& one : tapMain.TapObjects)
        if (one) Style(*one, false);
    m_selector = &tab;
    Style(tab, true);
    if (const callback tell = m_callback) tell(tab.tapObject.tapID);
}

void UITaps::Style(UITaps& tab, bool isSelected) const {
    const TapObject& part = tab.tapObject;
    const auto paint = [isSelected](const engine::Ref<engine::Widget>& widget, const std::vector<engine::Color>& colors) {
        // Entry 0 is the unselected colour, entry 1 the selected one; a list too short for the
        // entry changes nothing.
        if (widget && colors.size() > std::size_t(isSelected)) widget->color = colors[isSelected];
    };
    if (part.t_root) part.t_root->SetActive(isSelected);
    isSelected ? Choice::Choose(tab) : Choice::Leave(tab);
    if (part.ui_btn) part.ui_btn->isEnabled = !isSelected;
    paint(part.ui_imgIcon, tapMain.IconColor);
    paint(part.ui_imgBg, tapMain.BgColor);
    paint(part.ui_lbName, tapMain.NameColor);
    auto* ground = dynamic_cast<engine::Image*>(part.ui_imgBg.Get());
    if (ground && tapMain.BgTexture.size() > std::size_t(isSelected) && tapMain.BgTexture[isSelected])
        ground->texture = tapMain.BgTexture[isSelected];
}

UITaps* UITaps::Find(std::string_view tapID) const {
    for (const auto& tab : tapMain.TapObjects)
        if (tab && tab->tapObject.tapID == tapID) return tab.Get();
    return nullptr;
}

void UITaps::OnTap() {
    if (m_master) m_master->SelectTap(*this);
    else engine::LogError("Use [UITap-OnTap By TapObject] Not Use By Master.");
}
