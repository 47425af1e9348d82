// Gives a button the colours of its group, so that all red buttons change in one place.
//
// The groups are defined in ui/buttonColors.json; the first is the fallback for unknown groups.
// No template uses it yet; it is kept for future ones.
#pragma once
#include "engine/widgets/Button.h"

ENUM(BtnColorGroup, freestyle, defaultcolor, hueRed, hueGreen, hueBlue, hueBrown, whiteTrans, close)

struct BasicButtonColor {
    std::string GroupName;
    BtnColorGroup colorGroup = BtnColorGroup::freestyle;
    engine::Color color_default, color_hover, color_pressed, color_disable{0.5f, 0.5f, 0.5f, 1};
    FIELDS(GroupName, colorGroup, color_default, color_hover, color_pressed, color_disable);
};

class ServiceButtonColor : public engine::Behaviour {
public:
    engine::OptionalRef<engine::Button> Button;
    BtnColorGroup ColorGroup = BtnColorGroup::freestyle;  // freestyle: the button's own colours
    std::vector<engine::ButtonColor*> buttonColors() const { return GetNode()->GetAll<engine::ButtonColor>(); }

    std::optional<BasicButtonColor> FindColorGroup(BtnColorGroup) const;
    static std::optional<BasicButtonColor> GetColorFreeStyle(const engine::ButtonColor*);
    // Also makes later colour changes instant. The other parts keep their own colours.
    static void UpdateButtonColor(engine::ButtonColor* main, std::optional<BasicButtonColor>, const std::vector<engine::ButtonColor*>& all);

    static const std::vector<BasicButtonColor>& BasicButtonColors();

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, ColorGroup);
};
