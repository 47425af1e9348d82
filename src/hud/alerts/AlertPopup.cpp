/*
 * Keeps the alerts from overlapping: opening the combat display first closes every alert, itself
 * included, then shows it.
 */
#include "hud/alerts/AlertPopup.h"

void AlertPopup::OpenCombat(bool isActive) {
    if (isActive) ForceStopAllAlert();
    combat->SetActive(isActive);
}

void AlertPopup::ForceStopAllAlert() {
    turnAlert->ChangeTurnAlertDisplay(TurnAlert::turnAlertDisplay::None);
    rampage->Close();
    combat->SetActive(false);
    notif->OnClose(NotifType::None);
}
