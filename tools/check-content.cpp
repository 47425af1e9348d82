// check-content: reads every template as the game does, and names each fault with its file, line and node: fields,
// references, calls, pictures, sounds and looks that are not there. Part of building content.
#include <cstdio>

#include "app/Game.h"
#include "engine/Template.h"

int main() {
    Game::StartModules("build/content");
    const auto faults = engine::CheckAllTemplates();
    for (const std::string& fault : faults) std::fprintf(stderr, "%s\n", fault.c_str());
    return faults.empty() ? 0 : 1;
}
