/*
 * Rebuilds the row of running boosters by cloning a hidden template entry once for each booster
 * that has not timed out and has item data.
 */
#include "screens/shared/bar/BoosterBar.h"

#include "foundation/scene/GameObj.h"
#include "player/views/PlayerEntity.h"
#include "screens/bag/PocketPage.h"

void BoosterBar::InitBooster() {
    bBoosterBar->GetNode()->SetActive(false);
    // The template may sit in the grid among its copies; destroying it would leave nothing to
    // clone.
    for (engine::Node* entry : Service::GameObj::GetAllParent(grid->GetNode()))
        if (entry != bBoosterBar->GetNode()) engine::Destroy(entry);
    if (!Owner::User) return;
    for (const User::Inspector::UserBooster& booster : Owner::User->PlayerEntity->Booster) {
        if (booster.isTimeout() || !booster.ItemData()) continue;
        auto* entry = Service::GameObj::Created(bBoosterBar.Get(), grid->GetNode());
        entry->GetNode()->SetActive(true);
        entry->Init(booster, [this] { grid->Mark(); });
    }
    grid->LayOut();
}

void BoosterBar::OpenBooster() { PocketPage::OpenBoosters(); }
