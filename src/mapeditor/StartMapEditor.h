// Makes the map editor known, and its maps to the arena. After StartHud().
#pragma once

void StartMapEditor();
