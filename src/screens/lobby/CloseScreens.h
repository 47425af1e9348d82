// Closes screens, since the arena needs all of the screen.
#pragma once

class Page;

void CloseScreens();                     // menus, rooms and their island; curtains and alerts stay
void CloseWhatLiesOver(const Page&);     // what the player has opened over it
