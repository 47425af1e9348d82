// Makes figures, effects and cameras known to templates, lets the registry take effects from the pool of a match, and shows
// matches from now on. At start-up, after StartMatch().
#pragma once

void StartArena();
