// The shop, and the purchases that the rest of the game makes through it.
#pragma once

void StartShop();
