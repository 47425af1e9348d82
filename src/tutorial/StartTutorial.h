// The lessons: behaviours of their page, and the doors through which the game begins them.
#pragma once

void StartTutorial();
