// What just happened in a match, over everything else of its screen.
//
//     AlertPopup::With([](AlertPopup& alerts) { alerts.turnAlert->ChangeTurnAlertDisplay(TurnAlert::turnAlertDisplay::StartTurn); });
#pragma once
#include "screens/hud/alerts/Duel.h"
#include "screens/hud/alerts/GrandRampage.h"
#include "screens/hud/alerts/Notif.h"
#include "screens/hud/alerts/TurnAlert.h"
#include "ui/Screen.h"

// Holds the four kinds of alerts on one screen, each of which shows and hides itself. Callers go
// through With, which opens the screen if necessary and skips the function if there is none, so
// the function mustn't be relied on to run. Step keeps the notices clear of the turn plate.
class AlertPopup : public Screen<AlertPopup> {
public:
    static constexpr std::string_view source = "pages/TurnAlertPage";

    engine::Ref<TurnAlert> turnAlert;
    engine::Ref<Duel> combat;
    engine::Ref<GrandRampage> rampage;
    engine::Ref<Notif> notif;

    template <class F> static void With(F f) {
        if (AlertPopup* alerts = GetOrOpen()) f(*alerts);
    }

    void ForceStopAllAlert();
    void Step() override;
    std::vector<Sample> GetSamples() override;

    FIELDS_AFTER(Page, turnAlert, combat, rampage, notif);
};
