// Reads recipes of flat white shapes: marks that share an atlas, and pictures of their own. content/ui/shapes/marks.txt
// describes the format.
#pragma once
#include <string>
#include <vector>

#include "engine/Math.h"

namespace builder {

struct FlatForm {
    enum class Kind { line, ring, dot, box, shape, fade };
    Kind kind;
    std::vector<engine::Vec2> points;
    float radius = 0, round = 0, width = 18;
    float from = 0, to = 360;  // degrees of a ring; distances of a fade
    int turns = 1;
    bool isCut = false;

    // From a place to the edge; negative inside.
    float Distance(engine::Vec2 place) const;
};

struct FlatLayer {
    engine::Color color;
    float grown = 0;
    std::vector<FlatForm> forms;
};

struct FlatShape {
    enum class Kind { mark, picture, tile };
    Kind kind;
    std::string name;
    float width = 100, height = 100;
    float size = 64, border = 0;  // of a mark: units on the screen, and how much keeps its size when it is sliced
    std::vector<FlatLayer> layers{FlatLayer{}};  // later ones lie over earlier ones

    // The colour of a spot of this size; its alpha says how much is covered.
    engine::Color At(engine::Vec2 place, float spot) const;

private:
    float Coverage(const FlatLayer&, engine::Vec2 place, float spot) const;
};

std::vector<FlatShape> ReadShapes(const std::string& file, const std::string& text);  // throws Faults

}  // namespace builder
