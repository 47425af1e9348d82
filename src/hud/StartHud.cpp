#include "hud/StartHud.h"

#include "hud/Hud.h"
#include "hud/console/ConsoleManager.h"
#include "match/view/MatchView.h"

void StartHud() {
    engine::AddBehaviourKinds<ConsoleManager>();
    MatchView::Get().console = std::make_unique<Hud>();
}
