// What several pages hold: the bar above, buttons of menus, rewards, faces, boxes that open.
#pragma once

void StartShared();
