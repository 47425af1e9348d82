// The arena needs the whole screen.
#pragma once

class Page;

void CloseScreens();                     // menus, rooms and their island; curtains and alerts stay
void CloseWhatLiesOver(const Page&);     // what its player has opened meanwhile
