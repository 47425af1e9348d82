/*
 * Places the notices on the screen and offers samples of the alerts. Step moves the notices
 * according to whether the turn plate is visible, and the samples put players at the table before
 * they open an alert, since the alerts take names and colours from PlayingData.
 */
#include "screens/hud/alerts/AlertPopup.h"

#include "engine/widgets/Anchor.h"
#include "gamedata/match/ActionData.h"
#include "gamedata/match/RampageData.h"
#include "screens/hud/SamplePlayers.h"

namespace {
// Vertical offsets in pixels; the lower value hangs further down. The notices move by 144 when the
// plate of a turn comes or goes.
constexpr float belowClock = -228, belowTurn = -372;
}

// Notices hang below the plate of a turn while it is shown.
void AlertPopup::Step() {
    notif->GetNode()->GetBelow<engine::Anchor>(true)->pixelOffset.y = turnAlert->t_page->IsActiveSelf() ? belowTurn : belowClock;
}

void AlertPopup::ForceStopAllAlert() {
    // None also stops the timer of the turn alert, so a callback that was waiting for its end
    // isn't run.
    turnAlert->ChangeTurnAlertDisplay(TurnAlert::turnAlertDisplay::None);
    rampage->Close();
    combat->Close();
    notif->OnClose(NotifType::None);
}

std::vector<Page::Sample> AlertPopup::GetSamples() {
    // Returns a function that runs after GetSamples has returned, so it has to copy the type
    // instead of referring to it.
    const auto tell = [this](NotifType type) {
        return [this, type] {
            SeatSamplePlayers();
            notif->Open({.type = type,
                         .player = PlayingData::OfSeat(0),
                         .other = type == NotifType::Dead ? nullptr : PlayingData::OfSeat(2),
                         .action = ActionData::GetActionData("act_0")});
        };
    };
    std::vector<Sample> all{{"feat", [this] {
                                 SeatSamplePlayers();
                                 rampage->OpenDisplay(RampageData::GetRampageData(RampageType::Kill_2), *PlayingData::player);
                             }},
                            {"duel", [this] {
                                 SeatSamplePlayers();
                                 combat->Open({PlayingData::player.get(),
                                               ActionData::GetActionData("act_0"),
                                               {PlayingData::OfSeat(1), PlayingData::OfSeat(2)}});
                             }}};
    // A sample is named after its type, so adding a type to this list is enough to get another
    // one.
    for (const NotifType type : {NotifType::Kill, NotifType::Dead, NotifType::Gift, NotifType::NotEnoughEnergy,
                                 NotifType::NotHaveAreaAction, NotifType::Silenced, NotifType::OutOfBlock})
        all.push_back({std::string(core::NameOf(type)), tell(type)});
    return all;
}
