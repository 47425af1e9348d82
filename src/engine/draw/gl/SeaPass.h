// The sea below and behind everything.
#pragma once
#include <cstdint>

#include "engine/draw/Camera.h"
#include "engine/draw/gl/Program.h"

namespace engine::gl {

class SeaPass {
public:
    explicit SeaPass(bool isEmbedded);
    ~SeaPass();
    SeaPass(const SeaPass&) = delete;

    void Draw(const Camera&);

private:
    Program program;
    std::uint32_t foam = 0, nothing = 0;
};

}  // namespace engine::gl
