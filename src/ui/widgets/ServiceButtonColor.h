// Gives a button the colours of its group, so that all red buttons change in one place.
//
// The groups stand in ui/buttonColors.json; the first is for buttons whose group is not there.
// No template of the game has one today: it is there for those to come.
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
    BtnColorGroup ColorGroup = BtnColorGroup::freestyle;  // freestyle: as the button itself says
    std::vector<engine::ButtonColor*> buttonColors() const { return GetNode()->GetAll<engine::ButtonColor>(); }

    std::optional<BasicButtonColor> FindColorGroup(BtnColorGroup) const;
    static std::optional<BasicButtonColor> GetColorFreeStyle(const engine::ButtonColor*);
    // Changes are instant from then on. The other parts keep their own colours.
    static void UpdateButtonColor(engine::ButtonColor* main, std::optional<BasicButtonColor>, const std::vector<engine::ButtonColor*>& all);

    static const std::vector<BasicButtonColor>& BasicButtonColors();

    void Start() override;
    FIELDS_AFTER(engine::Behaviour, ColorGroup);
};
