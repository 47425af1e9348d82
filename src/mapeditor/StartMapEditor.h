// Registers the map editor, and makes its maps available to the arena. Call it after StartHud().
#pragma once

void StartMapEditor();
