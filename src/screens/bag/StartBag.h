// What he has won, and what he does with it.
#pragma once

void StartBag();
