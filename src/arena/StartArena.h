// Makes figures, effects and cameras known to templates, and lets the registry take effects from the pool of a match. Once
// at start-up, after StartGameData().
#pragma once

void StartArena();
