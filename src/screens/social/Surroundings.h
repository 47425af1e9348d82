// What lies around the pages of friends, letters, news and the guide. They open over the menu, a room or a match: behind them the
// scene is blurred, and over the menu the bar above shows the player's currencies.
//
//     Surroundings::Show(*this, *behind, {Coin, Gem});      // behind: the kit's Behind, in the page's template
#pragma once
#include "screens/shared/bar/ResourcePage.h"

struct Surroundings {
    static void Show(Page&, engine::Node& behind, const ResourcePage::Currencies&);
};
