// Makes the pages of every folder here known to templates, to the flow of the game and to matches; any of them can open any
// other then. After StartUi().
#pragma once

void StartScreens();
