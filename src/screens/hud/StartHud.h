// Makes the screens of a match known to templates, and shows matches on them from now on. After StartArena().
#pragma once

void StartHud();
