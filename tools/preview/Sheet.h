// Many small stages in one picture, each with its own camera, for showing models side by side.
#pragma once
#include "preview/Board.h"

namespace preview {

class Sheet {
public:
    Sheet(int columns, int rows);

    struct Look {
        Vec3 from{1.3f, 2.5f, -6.2f}, at{0, 0.75f, 0};  // of the camera, relative to the stage
        float fieldOfView = 24;
        Color background{0.36f, 0.69f, 0.91f, 1};
    };
    // The next stage, from the top left. Add its content below its node.
    Node* AddStage(const std::string& caption, const Look&);
    Node* AddStage(const std::string& caption) { return AddStage(caption, {}); }

private:
    void AddCaption(const std::string&, Rect part);

    Node* screen;  // over all stages
    int columns, rows, count = 0;
};

}  // namespace preview
