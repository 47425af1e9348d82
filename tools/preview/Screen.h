// Where single templates are shown: a part of a screen stands on a plain one, a world or a whole scene by itself.
#pragma once
#include "engine/Template.h"

namespace preview {

using namespace engine;

// Texts, tables and pictures of things, straight from the built packages.
void OpenPackages();

Node* OpenScreen();
Node* Show(const Template&);

}  // namespace preview
