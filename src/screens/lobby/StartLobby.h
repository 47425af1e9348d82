// Makes the ways into a match known to templates, to the game's flow and to matches. After StartUi().
#pragma once

void StartLobby();
