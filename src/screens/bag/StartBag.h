// What the player has won, and how it is used.
#pragma once

void StartBag();
