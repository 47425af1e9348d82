// Names the rules of all kinds of buffs. StartMatch calls this before the tables are read.
#pragma once

void StartAimBuffs();

inline void StartBuffs() { StartAimBuffs(); }
