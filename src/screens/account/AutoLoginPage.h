// Shows which remembered account is being signed in, and lets the player log out.
#pragma once
#include "engine/widgets/Label.h"
#include "player/api/AccountInformation.h"
#include "ui/Screen.h"

class AutoLoginPage : public Screen<AutoLoginPage> {
public:
    static constexpr std::string_view source = "pages/AutoLoginPage";

    engine::Ref<engine::Label> ui_text_message;

    static AutoLoginPage* OpenPage(const AccountInformation&);
    static void Close();  // if it is open
    void OnLogOut();

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, ui_text_message);
    CALLS_AFTER(Page, OnLogOut);
};
