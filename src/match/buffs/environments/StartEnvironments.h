// Registers the rules of everything that lies on blocks. StartMatch calls this before the tables are read.
#pragma once

void StartClouds();
void StartFires();
void StartFlagWinner();
void StartGifts();
void StartGuards();
void StartPitfallTrap();
void StartTerrain();
void StartTraps();
void StartTurret();

inline void StartEnvironments() {
    StartClouds();
    StartFires();
    StartFlagWinner();
    StartGifts();
    StartGuards();
    StartPitfallTrap();
    StartTerrain();
    StartTraps();
    StartTurret();
}
