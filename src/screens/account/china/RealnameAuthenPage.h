// Asks a player for the name and number of his identity card, before he may play. The only other way leads out of the game.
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
