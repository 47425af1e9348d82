// Registers the rules of all kinds of buffs. StartMatch calls this before the tables are read.
#pragma once

void StartAbilityBuffs();
void StartAimBuffs();
void StartHitBuffs();
void StartMovementBuffs();

inline void StartBuffs() {
    StartAbilityBuffs();
    StartAimBuffs();
    StartHitBuffs();
    StartMovementBuffs();
}
