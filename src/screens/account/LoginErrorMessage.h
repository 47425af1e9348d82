// One line about the account, good or bad. It closes by itself after two seconds; a new one replaces it.
//
//     LoginErrorMessage::OpenPage(text, true, [] { TryAgain(); });
#pragma once
#include <functional>

#include "engine/widgets/Label.h"
#include "engine/widgets/Piece.h"
#include "ui/Screen.h"

class LoginErrorMessage : public Screen<LoginErrorMessage> {
public:
    static constexpr std::string_view source = "pages/LoginErrorMessage";

    engine::Ref<engine::Node> trans_ErrorMessage;
    engine::Ref<engine::Label> ui_ErrorMessage;
    engine::Ref<engine::Piece> ui_ErrorMessageBox;
    engine::Asset<engine::Paint> color_error, color_complete;
    engine::Ref<engine::Node> ui_markComplete, ui_markError;

    static LoginErrorMessage* OpenPage(const std::string& text, bool isError, std::function<void()> callback = {});
    void CloseErrorMessage() { trans_ErrorMessage->SetActive(false); }

    std::vector<Sample> GetSamples() override;
    FIELDS_AFTER(Page, trans_ErrorMessage, ui_ErrorMessage, ui_ErrorMessageBox, color_error, color_complete, ui_markComplete, ui_markError);

private:
    void Init(const std::string& text, bool isError);
};
