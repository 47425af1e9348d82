/*
 * Builds the page from a template below the curtain and fills its grid with a card per player.
 * Open destroys an earlier page and keeps the new one in Instant, where Close finds it.
 */
#include "screens/frontend/LoadingPlayerPage.h"

#include <map>

#include "foundation/scene/GameObj.h"
#include "ui/language/LanguageLabelService.h"

LoadingPlayerPage* LoadingPlayerPage::Open(LoadingPage& curtain) {
    if (Instant) engine::Destroy(Instant->GetNode());
    const auto* source = engine::Load<engine::Template>("pages/PlayerLoadingPage");
    engine::Node* made = source ? Service::GameObj::Created(source->GetRoot(), curtain.GetNode()) : nullptr;
    if (made) LanguageLabelService::UpdateFonts(*made);
    Instant = made ? made->Get<LoadingPlayerPage>() : nullptr;
    if (Instant) Instant->Init(curtain);
    return Instant.Get();
}

void LoadingPlayerPage::Init(LoadingPage& curtain) {
    page = &curtain;
    const auto all = players();
    // No list at all means still waiting; a list that is empty does not.
    waitting->SetActive(!all);
    std::map<std::int32_t, std::int32_t> sizes;
    std::map<std::pair<std::int32_t, std::int32_t>, LoadingPlayerObj::Player> lines;  // rows of two cards: each team has its side
    // The key is the place within the team, then the team. Teams 0, 0, 1, 1 get {0,0}, {1,0},
    // {0,1}, {1,1}, which the map sorts into seats 1, 3, 2, 4.
    for (const LoadingPlayerObj::Player& player : all.value_or(Players())) lines[{sizes[player.userTeam]++, player.userTeam}] = player;
    for (const auto& [place, player] : lines) {
        LoadingPlayerObj* card = Service::GameObj::Created(pPlayerLoaing.Get(), grid->GetNode());
        card->GetNode()->SetActive(true);
        card->Init(player, *this);
    }
    grid->LayOut();
    curtain.OnMergeNewPanelWithPage();
}

void LoadingPlayerPage::Close() {
    if (Instant) LoadingPage::TakeOff(*Instant->GetNode());
}
