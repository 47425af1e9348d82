// Loads paints, fonts and sprites by name, from the lists in the content.
#pragma once

namespace engine {

void AddKitLoaders();

}  // namespace engine
