// A plain window with some buttons, in place of the one that a platform's library would open. It lies over everything and works
// while the game's time stands still.
//
//     StandInPage::Ask("Who signs in?", {"Mei", "Tom", "Cancel"}, [](const std::string& pressed) { ... });
#pragma once
#include "engine/widgets/Button.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "ui/Screen.h"

class StandInPage : public Screen<StandInPage> {
public:
    static constexpr std::string_view source = "pages/StandInPage";
    using Pressed = std::function<void(const std::string&)>;

    engine::Ref<engine::Label> title;
    engine::Ref<engine::Grid> list;
    engine::Ref<engine::Button> row;

    static void Ask(const std::string& question, const std::vector<std::string>& answers, Pressed);  // the last one cancels
    std::vector<Sample> GetSamples() override {
        return {{"", [] { Ask("Who signs in?", {"Mei", "Tom", "Suda", "Fail", "Cancel"}, {}); }}};
    }
    FIELDS_AFTER(Page, title, list, row);

private:
    Pressed pressed;
    std::string callOff;
};

// A small button at the side of the screen that opens a library's window while the game runs.
class StandInBall : public Screen<StandInBall> {
public:
    static constexpr std::string_view source = "pages/StandInBall";
    std::function<void()> open;
    void OnPress() {
        if (open) open();
    }
    FIELDS_AFTER(Page);
    CALLS_AFTER(Page, OnPress);
};
