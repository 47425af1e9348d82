// Registers the behaviours of the lessons, and the functions by which the game starts them.
#pragma once

void StartTutorial();
