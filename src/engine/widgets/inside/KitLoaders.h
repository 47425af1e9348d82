// Paints, fonts and sprites by name, out of the lists that the content brings.
#pragma once

namespace engine {

void AddKitLoaders();

}  // namespace engine
