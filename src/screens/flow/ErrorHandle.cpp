/*
 * Turns an error into what the player sees: an alert with a way to recover, a message, a
 * notification or nothing at all. Database, game and room errors build the key of their text from
 * a prefix and the name of the type, then choose the way to show it. Report comes last, because it
 * adds the error to the alert that has just been opened.
 */
#include "screens/flow/ErrorHandle.h"

#include "foundation/settings/GameSetting.h"
#include "gamedata/language/LanguageTools.h"
#include "gamedata/store/Store.h"
#include "screens/flow/GameUtility.h"
#include "ui/popups/PopupPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using Way = std::function<void()>;
// Gives the call the form of a Way, which takes no arguments.
void ExitRoom() { GameUtility::ExitRoom(true); }
struct Text {
    std::string header, content;
};
// The names of the types are part of the keys: renaming one means renaming its text as well.
// Without a type, the prefix is the whole key.
Text Read(std::string_view prefix, std::string_view type = {}) {
    const auto row = LanguageTools::LoadLanguage(std::string(prefix) + std::string(type));
    return {row->Name(), row->Description()};
}

void ShowAlert(const std::string& header, const std::string& content, Way recovery) {
    // If there is no alert to be had, the text isn't shown and the recovery doesn't run.
    if (auto* alert = SystemAlertPopup::GetOrOpen()) alert->OnOpen(header, content, std::move(recovery));
}
void ShowAlert(const Text& text, Way recovery) { ShowAlert(text.header, text.content, std::move(recovery)); }

void ShowMessage(const Text& text, Way confirm = {}) {
    PopupPage::Open(PopupType::Message, {.Header = text.header, .Message = text.content, .Confirm = std::move(confirm)});
}
void Notify(std::string_view key) {
    PopupPage::Open(PopupType::Notification, {.Message = Read(key).content, .Icon = Store::GUI().img.icon_Warning});
}

// Adds the error to the alert that is shown, if any, and to the statistics.
void Report(ErrorHandle::ErrorPlatform platform, std::string_view type, std::string_view errorCase) {
    SystemAlertPopup::ErrorCase(std::int32_t(platform), type, errorCase);
    ErrorHandle::onReport(core::NameOf(platform), type, errorCase);
}

}  // namespace

void ErrorHandle::Database::Error(ErrorType type, std::string_view errorCase, Way action) {
    const std::string_view name = core::NameOf(type);
    const Text text = Read("error_db_", name);
    // Concerns only DuplicateLogin and ChangeDevice; the other types are shown regardless.
    const bool isQuiet = GameSetting::setting().IsIgnoreAlertChangeDevice;
    switch (type) {
        case ErrorType::DisbleConnect:
        case ErrorType::Enough:
        case ErrorType::Fail:
        case ErrorType::ItemNotFound: ShowAlert(text, GameUtility::SolfRefresh); break;
        // Takes its text from a key of its own, not from the one built above, and closing it
        // starts no recovery.
        case ErrorType::Soft: ShowMessage(Read(ErrorMessage::error_soft)); break;
        case ErrorType::Ban: ShowAlert(text, GameUtility::HardRefresh); break;
        case ErrorType::DuplicateLogin:
            if (!isQuiet) ShowAlert(text, GameUtility::LogoutExit);
            break;
        case ErrorType::ChangeDevice:
            // The action is handed to the alert as its recovery. In quiet mode there is no alert
            // to wait for, so it runs at once.
            if (!isQuiet) ShowAlert(text, std::move(action));
            else if (action) action();
            break;
    }
    // Reached by every type, so an error that was kept quiet is still counted.
    Report(ErrorPlatform::Database, name, errorCase);
}

void ErrorHandle::Game::Error(ErrorType type, std::string_view errorCase) {
    const std::string_view name = core::NameOf(type);
    const Text text = Read("error_gu_", name);
    switch (type) {
        case ErrorType::DisableConnect: ShowAlert(text, GameUtility::HardRefresh); break;
        // Only reported; the player sees nothing.
        case ErrorType::Timeout: break;
        // The error case itself is the message here, under the header from the texts. It is left
        // out of the report below, which would add it to the same alert again.
        case ErrorType::Gameover: ShowAlert(text.header, std::string(errorCase), GameUtility::HardRefresh); break;
    }
    Report(ErrorPlatform::GameUtility, name, type == ErrorType::Gameover ? "" : errorCase);
}

void ErrorHandle::Photon::RoomError(ErrorType type, std::string_view errorCase) {
    const std::string_view name = core::NameOf(type);
    const Text text = Read("error_", name);
    switch (type) {
        case ErrorType::CreatedRoom:
        case ErrorType::RoomData:
        case ErrorType::DisableConnect:
        case ErrorType::CannotConnect: ShowAlert(text, GameUtility::RestartGame); break;
        case ErrorType::NotFoundGameMode:
        // These leave the room, while the group above restarts the game.
        case ErrorType::Timeout: ShowAlert(text, ExitRoom); break;
        case ErrorType::Reconnect: break;
        case ErrorType::ResumeLoseConnect: ShowMessage(text, GameUtility::SolfRefresh); break;
        case ErrorType::AnotherPlayerDisconnect: ShowAlert(text, GameUtility::SolfRefresh); break;
    }
    Report(ErrorPlatform::Photon, name, errorCase);
}

void ErrorHandle::Photon::ConnectError(const online::OperationResponse& response) {
    // The codes listed here return at once: they are neither reported nor shown as an alert. Any
    // other code goes on to the alert below.
    switch (response.returnCode) {
        case 32758: return Notify(ErrorMessage::error_invalidcode);  // no such room
        case 32760: return;                                          // no match found
        case 32764: return Notify(ErrorMessage::error_roomclosed);
        case 32765: return Notify(ErrorMessage::error_roomfull);
        case 32766: return Notify(ErrorMessage::error_cantcreate);   // the name is taken
    }
    ShowAlert(LanguageTools::LoadName("connect_fail"), std::to_string(response.returnCode) + ": " + response.text,
              [] { GameUtility::SceneLoading(false); });
    // Adds the code to the alert only. Report isn't used, so onReport doesn't hear of connection
    // errors.
    SystemAlertPopup::ErrorCase(std::int32_t(ErrorPlatform::Photon), std::to_string(response.returnCode), "connecterror");
}

void ErrorHandle::Steam::Error(ErrorType type, std::string_view errorCase) {
    // The text is the same for any type; the type and case appear only in the report.
    ShowAlert(Read("login_steam_fail"), GameUtility::QuitGame);
    Report(ErrorPlatform::Steam, core::NameOf(type), errorCase);
}
