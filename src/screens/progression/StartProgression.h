// What playing brings: gifts, missions, ladders, ranks.
#pragma once

void StartProgression();
