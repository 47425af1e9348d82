// Asks players for the name and number of their identity card before they may play. The only other choice is to leave the game.
#pragma once
#include "screens/account/AccountInput.h"
#include "ui/Screen.h"

class RealnameAuthenPage : public Screen<RealnameAuthenPage> {
public:
    static constexpr std::string_view source = "pages/RealnameAuthenPage";
    using Submitted = std::function<void(const std::string& name, const std::string& card)>;

    engine::Ref<AccountInput> ui_inputRealName, ui_inputIdCard;
    Submitted callbackOnVerified;

    static RealnameAuthenPage* OpenPage(Submitted);
    void OnSubmit();
    void OnExitGame();
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, ui_inputRealName, ui_inputIdCard);
    CALLS_AFTER(Page, OnSubmit, OnExitGame);
};
