// Names the rules of all that lies on blocks. StartMatch calls this before the tables are read.
#pragma once

void StartFlagWinner();
void StartGifts();
void StartPitfallTrap();
void StartTerrain();
void StartTraps();
void StartTurret();

inline void StartEnvironments() {
    StartFlagWinner();
    StartGifts();
    StartPitfallTrap();
    StartTerrain();
    StartTraps();
    StartTurret();
}
