/*
 * Chooses a set of colours for a button and writes it to the button's colour parts. Start finds
 * the button, FindColorGroup turns the group into colours, and UpdateButtonColor applies them. The
 * groups are read from the asset once and then shared by all instances.
 */
#include "ui/widgets/ServiceButtonColor.h"

#include "core/Json.h"
#include "engine/files/Assets.h"
#include "foundation/settings/ZarnikSetting.h"

const std::vector<BasicButtonColor>& ServiceButtonColor::BasicButtonColors() {
    static const std::vector<BasicButtonColor> groups = [] {
        std::vector<BasicButtonColor> read;
        constexpr std::string_view file = "ui/buttonColors.json";
        if (const auto text = engine::ReadAsset(file)) core::FromJson(*text, read, {.file = file});
        // With no file or no entries, one default group is added, because callers use front()
        // without a check.
        if (read.empty()) read.emplace_back();
        return read;
    }();
    return groups;
}

std::optional<BasicButtonColor> ServiceButtonColor::GetColorFreeStyle(const engine::ButtonColor* b) {
    if (!b) return {};
    // Takes the colours that the button has now, so it must run before they are overwritten.
    return BasicButtonColor{"", BtnColorGroup::freestyle, b->normal, b->hover, b->pressed, b->disabled};
}

std::optional<BasicButtonColor> ServiceButtonColor::FindColorGroup(BtnColorGroup group) const {
    // Empty if there is no button; UpdateButtonColor then uses the first group.
    if (group == BtnColorGroup::freestyle) return GetColorFreeStyle(Button.Get());
    const auto& groups = BasicButtonColors();
    const auto found = std::ranges::find(groups, group, &BasicButtonColor::colorGroup);
    return found == groups.end() ? groups.front() : *found;
}

void ServiceButtonColor::UpdateButtonColor(engine::ButtonColor* main, std::optional<BasicButtonColor> colors,
                                           const std::vector<engine::ButtonColor*>& all) {
    if (!main) return;
    const auto apply = [](engine::ButtonColor& b, const BasicButtonColor& c) {
        b.normal = c.color_default;
        b.hover = ZarnikSetting::Instance().DeviceType == DeviceType::PC ? c.color_hover : c.color_default;  // touch can't hover
        b.pressed = c.color_pressed;
        b.disabled = c.color_disable;
        b.fadeTime = 0;
        b.ApplyNow();
    };
    apply(*main, colors ? *colors : BasicButtonColors().front());
    for (engine::ButtonColor* other : all)
        if (other != main && other->GetColorTarget() != main->GetColorTarget()) apply(*other, *GetColorFreeStyle(other));
}

void ServiceButtonColor::Start() {
    Button = GetNode()->Get<engine::Button>();
    if (Button) UpdateButtonColor(Button.Get(), FindColorGroup(ColorGroup), buttonColors());
}
