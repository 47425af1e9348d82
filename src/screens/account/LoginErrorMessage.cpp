/*
 * Shows a message about the account and hides it after two seconds. The messages share one page
 * and one timer ID, so a new one takes over both, and the callback of an earlier message that is
 * still waiting is dropped along with its timer.
 */
#include "screens/account/LoginErrorMessage.h"

#include "engine/Log.h"
#include "foundation/time/Timmer.h"

constexpr const char* timerID = "message-on-login";

LoginErrorMessage* LoginErrorMessage::OpenPage(const std::string& text, bool isError, std::function<void()> callback) {
    Service::Timmer::StopAndDelete(timerID);
    LoginErrorMessage* page = Instant ? Instant.Get() : Screen::OpenPage();
    if (page) page->Init(text, isError);
    // Not the page's own timer: the callback runs even when the page has closed.
    Service::Timmer::Wait(2, [callback = std::move(callback)] {
        if (callback) callback();
        // The page itself stays open and just the node with the message is hidden, so the next
        // message can reuse it.
        if (Instant) Instant->CloseErrorMessage();
    })->ID = timerID;
    return page;
}

void LoginErrorMessage::Init(const std::string& text, bool isError) {
    engine::LogInfo(text);
    trans_ErrorMessage->SetActive(false);
    ui_ErrorMessage->text = text;
    ui_ErrorMessageBox->paint = isError ? color_error.Get() : color_complete.Get();
    ui_markComplete->SetActive(!isError);
    ui_markError->SetActive(isError);
    trans_ErrorMessage->SetActive(true);
    OnSendToTop();
}

std::vector<Page::Sample> LoginErrorMessage::GetSamples() {
    return {{"error", [this] { Init("The server doesn't answer.", true); }}, {"done", [this] { Init("Welcome!", false); }}};
}
