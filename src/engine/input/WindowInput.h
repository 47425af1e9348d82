// Joins the window to the input: what the system tells the window becomes InputEvents.
#pragma once
#include "engine/Math.h"

namespace engine {

void StartWindowInput();

// Lets the system's input method and, on phones, the keyboard appear beside a place on the screen, in pixels.
void StartTyping(Rect besides);
void StopTyping();

}  // namespace engine
