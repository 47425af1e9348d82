// Asks a player without a name for one that nobody else has. Closed without an answer, it asks again next time.
//
//     RenamePage::OpenPage([](const std::string& name) { Greet(name); })->AfterClose.Add("next", true, GoOn);
//     RenamePage::IsVerifyDisplayname(typed, [](const std::string& name) { ... }, [](const std::string& why) { ... });
#pragma once
#include <functional>

#include "engine/widgets/Button.h"
#include "screens/account/AccountInput.h"
#include "ui/Screen.h"

class RenamePage : public Screen<RenamePage> {
public:
    static constexpr std::string_view source = "pages/RenamePage";
    static constexpr int widestName = 10;
    using Told = std::function<void(const std::string&)>;

    engine::Ref<AccountInput> ui_inputEnterDisplayname;
    engine::Ref<engine::Button> ui_btnEnterDisplayName;
    engine::Ref<engine::Label> lb_plate, lb_level, lb_width;  // the name plate as others will see it; how much of the allowed width is used
    engine::Ref<engine::Image> img_hero;
    Told m_callback;  // gets the name as it was accepted

    static RenamePage* OpenPage(Told);

    // Changes the player's name if it is long enough, inoffensive and free. Otherwise reports why not.
    static void IsVerifyDisplayname(const std::string& typed, Told accepted, Told refused);
    static std::string ValidateLenghtName(std::string_view);  // cut to the widest that is allowed; a Chinese character counts twice

    void OnInit() override;
    void OnEnterDisplayname();
    void OnCheckLenghtName();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, ui_inputEnterDisplayname, ui_btnEnterDisplayName, lb_plate, lb_level, lb_width, img_hero);
    CALLS_AFTER(Page, OnEnterDisplayname, OnCheckLenghtName);
};
