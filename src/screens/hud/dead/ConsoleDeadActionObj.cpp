/*
 * Binds one button to its data, passes a tap on to ConsoleDeadAction and counts down until the
 * next tap is allowed. Label and enabled state both follow from seconds, so Refresh has to run
 * after each change of it.
 */
#include "screens/hud/dead/ConsoleDeadActionObj.h"

#include <algorithm>

#include "foundation/time/Timmer.h"
#include "screens/hud/dead/ConsoleDeadAction.h"
#include "ui/lists/Choice.h"
#include "ui/overlays/PopupInfoService.h"

void ConsoleDeadActionObj::Init(const MatchLooks::DeadActionData& which) {
    // Only the address is kept, so the data must outlive this object.
    deadactiondata = &which;
    picture->texture = which.icon;
    PopupInfoService::InitPopupInfoService(which.languageKey, GetNode());
    Refresh();
}

void ConsoleDeadActionObj::OnSelect() { ConsoleDeadAction::Instant->Select(*this); }

void ConsoleDeadActionObj::Choose(bool isChosen) {
    isChosen ? Choice::Choose(*this) : Choice::Leave(*this);
    Refresh();
}

void ConsoleDeadActionObj::Refresh() {
    wait->text = seconds > 0 ? std::to_string(seconds) : std::string();
    GetNode()->Get<engine::Button>()->isEnabled = seconds < 1;
}

void ConsoleDeadActionObj::CoolDown(std::int32_t all) {
    // A wait of 5 shows 4 at once; with 1 or less the button is enabled right away and no timer
    // starts.
    seconds = std::max(all - 1, 0);
    Refresh();
    if (seconds < 1) return;
    Service::Timmer::Wait(1, seconds, GetNode(), [this](std::int32_t) {
        --seconds;
        Refresh();
    });
}
