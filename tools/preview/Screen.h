// Shows single templates: a part of a screen on a plain background, a world or a whole scene on its own.
#pragma once
#include "engine/Template.h"

namespace preview {

using namespace engine;

// Opens texts, tables and pictures directly from the built packages.
void OpenPackages();

Node* OpenScreen();
Node* Show(const Template&);

}  // namespace preview
