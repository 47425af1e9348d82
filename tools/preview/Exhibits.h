// What the preview can show: the walk through all of the game's content, and any single asset by its name.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace preview {

struct Exhibit {
    std::string name;            // "board", "models/items/bomb"
    std::function<void()> open;  // fills the empty scene
    double seconds = 0.4;        // until its picture is taken
};

std::vector<Exhibit> GetWalk();
// One of the walk, or a model, picture or template: "bomb" is enough if the name is unique.
std::optional<Exhibit> FindExhibit(const std::string& name);

}  // namespace preview
