// The shop, and the purchases of all folders.
#pragma once

void StartShop();
