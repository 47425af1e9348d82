/*
 * Fills in the callbacks through which a match reaches the screens, and hands the relay connection
 * to RoomConnect. Introduce puts the callbacks into the shared MatchDoors object, those of the
 * reconnection alert first; UseLines is separate because it needs connections that already exist.
 * The callbacks look up the alert, the arena and the loading page when they run, so no screen has
 * to be open when they are set.
 */
#include "app/MatchLine.h"

#include "gamedata/language/LanguageTools.h"
#include "match/ArenaManager.h"
#include "match/relay/Reconnect.h"
#include "match/relay/RoomConnect.h"
#include "match/view/MatchDoors.h"
#include "screens/flow/ErrorHandle.h"
#include "screens/flow/GameUtility.h"
#include "ui/overlays/LoadingPage.h"
#include "ui/popups/SystemAlertPopup.h"

namespace {

using Photon = ErrorHandle::Photon;

// The alert that counts down during a reconnection. It can't be closed before the end.
void IntroduceReconnect() {
    MatchDoors::ReconnectSign& sign = MatchDoors::Get().reconnectSign;
    sign.open = [](auto giveUp) {
        SystemAlertPopup* alert = SystemAlertPopup::GetOrOpen();
        if (!alert) return;
        alert->OnOpen(LanguageTools::LoadName("error_DisbleConnect"), LanguageTools::LoadDescription("error_DisbleConnect"), giveUp);
        alert->ChangeToReconntectMode();
        alert->LockSystemAlertToThisPopup(true);
    };
    // Unlike open, which may create the alert, count, timedOut and close only use one that is
    // there. A call after the alert has gone does nothing.
    sign.count = [](std::int32_t left) {
        if (SystemAlertPopup::Instant) SystemAlertPopup::Instant->lb_cooldown->text = '(' + std::to_string(left) + ')';
    };
    sign.timedOut = [] {
        SystemAlertPopup* alert = SystemAlertPopup::Instant.Get();
        if (!alert) return;
        // If the relay no longer holds the player's seat, there is nothing to wait for.
        if (RoomConnect::Link().IsSeatLost()) alert->lb_content->text = LanguageTools::LoadDescription("error_DisableConnect");
        alert->ChangeToClassicMode();
    };
    sign.close = [] {
        if (SystemAlertPopup::Instant) SystemAlertPopup::Instant->Des();
    };
}

}  // namespace

void MatchLine::UseLines(const std::shared_ptr<online::ServerLines>& lines) {
    // The token callback holds the lines weakly, so it doesn't keep them alive. It asks for the
    // token on each call and gives an empty string once the lines are gone.
    RoomConnect::UseLink({lines, &lines->relay}, [lines = std::weak_ptr(lines)] {
        const auto held = lines.lock();
        return held ? held->game.Token() : std::string();
    });
}

void MatchLine::Introduce() {
    IntroduceReconnect();
    MatchDoors& doors = MatchDoors::Get();
    doors.roomError = [](const std::string& type, const std::string& info) {
        // A text that names no ErrorType is reported as DisableConnect.
        Photon::RoomError(core::ValueOf<Photon::ErrorType>(type).value_or(Photon::ErrorType::DisableConnect), info);
    };
    doors.roomDataMissed = [](const std::string& key, bool isWrite) {
        Reconnect::OnRoomError(
            [&] { Photon::RoomError(Photon::ErrorType::RoomData, (isWrite ? "set-roomdata " : "get-roomedata ") + key); });
    };
    doors.connectError = Photon::ConnectError;
    doors.restartGame = GameUtility::RestartGame;
    // The limit is started and ended under the same key, so this call and the one in onArenaReady
    // must spell it alike.
    doors.startLoadingLimit = [](float seconds) { GameUtility::SetTimeOut(ArenaManager::Instant->GetNode(), "startarena", true, seconds); };
    doors.onArenaReady = [] {
        GameUtility::SetTimeOut(nullptr, "startarena", false);
        LoadingPage::Outer().OnOpenScreen(false, {});
    };
    doors.onExit = [] { GameUtility::ExitRoom(true); };
}
