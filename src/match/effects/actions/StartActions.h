// Registers the rules of all actions. StartMatch calls this before the tables are read.
#pragma once

// These take no arguments and return nothing. What they leave behind is the link from ActionEffect
// values to functions that fill in an ActionData, as StartStatueActions does with AddBinder.
void StartDamageActions();
void StartSupportActions();
void StartDigAction();
void StartBuffActions();
void StartStealActions();
void StartScanActions();
void StartBlowActions();
void StartDashActions();
void StartThrownActions();
void StartSpiderBotActions();
void StartCoinAction();
void StartEnvironmentActions();
void StartBeetleActions();
void StartFlightActions();
void StartCannonActions();
void StartStatueActions();
void StartBowActions();
void StartKnockbackActions();

// Calls each of the functions declared above once. A new group needs both a declaration and a call
// here, or its effects get no binder.
inline void StartActions() {
    StartDamageActions();
    StartSupportActions();
    StartDigAction();
    StartBuffActions();
    StartStealActions();
    StartScanActions();
    StartBlowActions();
    StartDashActions();
    StartThrownActions();
    StartSpiderBotActions();
    StartCoinAction();
    StartEnvironmentActions();
    StartBeetleActions();
    StartFlightActions();
    StartCannonActions();
    StartStatueActions();
    StartBowActions();
    StartKnockbackActions();
}
