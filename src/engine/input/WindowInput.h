// Connects the window to the input: turns the window's system events into InputEvents.
#pragma once
#include "engine/Math.h"

namespace engine {

void StartWindowInput();

// Lets the system's input method and, on phones, the keyboard appear beside a place on the screen, in pixels.
void StartTyping(Rect besides);
void StopTyping();

}  // namespace engine
