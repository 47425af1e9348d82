// A turned shape: rings with rounded corners from the top down, each colouring the band below it. Makes blocks, blades
// of grass, flowers and gems with very few triangles.
#pragma once
#include "builder/model/MeshWriter.h"

namespace builder {

void AddTurnedShape(const Part&, MeshWriter&);

}  // namespace builder
