// The shop, and what all rooms buy through.
#pragma once

void StartShop();
