// Names the rules of all actions. StartMatch calls this before the tables are read.
#pragma once

void StartDamageActions();
void StartSupportActions();
void StartDigAction();
void StartBuffActions();

inline void StartActions() {
    StartDamageActions();
    StartSupportActions();
    StartDigAction();
    StartBuffActions();
}
