// Makes the meshes of a model: one light enough for a match, one for menus, one for portraits and icons.
#pragma once
#include <array>

#include "builder/model/Model.h"

namespace builder {

enum class Fineness { match, menu, portrait };

// In the order of Fineness. Throws std::runtime_error when the model is too large.
std::array<engine::MeshData, 3> MakeMeshes(const Model&);

}  // namespace builder
