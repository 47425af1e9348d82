// A board in the middle of a match, as players see it: every kind of block, props, critters that move, chosen blocks.
// For the preview and for measuring; a real match builds its own from tables.
#pragma once
#include <map>
#include <string>

#include "engine/draw/Camera.h"
#include "engine/draw/Figure.h"

namespace preview {

using namespace engine;

class Board {
public:
    // Blocks, figures and props at the root of the scene, with the camera that looks at them.
    explicit Board(std::string terrain = "green");  // or "dry", "snow"

    Camera* camera = nullptr;
    std::vector<Figure*> figures;
    struct Place {
        Node* block;
        bool isGrass;
    };
    std::vector<Place> GetPlaces() const;  // where heroes can stand

    static MeshRenderer* Put(const std::string& model, Vec3 place, float yaw = 0, float scale = 1, Node* parent = nullptr);
    static Figure* PutFigure(const std::string& model, Vec3 place, float yaw, Color seat, const std::string& clip, float time);
    static Vec3 PlaceOf(int column, int row);  // of a block; row 0 is the middle, higher ones lie further away

private:
    MeshRenderer* PutPart(const char* model, Vec3 place, float yaw = 0);  // of the terrain
    void PutBlocks();
    void PutBlock(char kind, int column, int row, bool isAtRim);
    void PutProps();
    void PutFigures();
    void PutHighlights();

    const std::string terrain;
    std::vector<std::unique_ptr<Material>> lawns;
    std::map<std::pair<int, int>, MeshRenderer*> blocks;  // by column and row
};

}  // namespace preview
