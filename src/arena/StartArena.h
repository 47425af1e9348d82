// Registers figures, effects and cameras for use in templates, lets the registry take effects from a match's pool, and makes
// matches visible. Called once at start-up, after StartMatch().
#pragma once

void StartArena();
