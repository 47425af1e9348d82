// Keyboard navigation. Arrow keys and tab move the focus among buttons, sliders and text entries; enter and space press the
// focused one. Only what a pointer could reach is visited, so a popup keeps the focus to itself.
#pragma once
#include "core/Above.h"
#include "engine/Node.h"

namespace engine {

Node* GetFocus();
void SetFocus(Node*);
bool HasFocusRing();  // only once the keyboard is used: a touch shows none

inline core::Above<bool()> areArrowsTaken;  // the arrow keys control something else: only tab moves the focus

// One frame of it; the engine calls this in the pointer phase.
void RunFocus();

}  // namespace engine
