// Runs its click list when it is tapped, or when its key is pressed.
//
//     button->click.Set([this] { Buy(); });
//     button->isEnabled = false;      // greyed; it still swallows the tap
//
// It plays a click by default: sound="sfx_select" names another sound of the playlist, sound="none" turns it off.
//
// The node needs a collider; one is added when there is a widget on it.
#pragma once
#include "core/Above.h"
#include "engine/CallList.h"
#include "engine/input/Input.h"
#include "engine/widgets/ButtonColor.h"

namespace engine {

class Button : public ButtonColor {
public:
    bool isEnabled = true;
    bool isBusy = false;  // waiting for an answer: takes no press
    Key key = Key::none;  // also presses it, while nothing covers it: escape for "back", enter for the main button
    Key spareKey = Key::none;  // also, while no other button has that key: escape for the only button of a message
    CallList click;
    std::string sound;

    void Click();  // as if tapped, when it is enabled
    static Button* Current();  // the one whose click list runs
    static inline core::Above<void(std::string_view sound)> playSound;

    void Wake() override;
    void OnClick() override { Click(); }
    FIELDS_AFTER(ButtonColor, isEnabled, isBusy, key, spareKey, click, sound);
    CALLS(Click);
};

}  // namespace engine
