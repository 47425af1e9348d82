// What the three quality levels mean for the graphics card.
#pragma once

namespace engine::gl {

struct Quality {
    bool hasPixelLight;    // else every vertex is lit
    int shadowSize;        // pixels of a side of the shadow map; 0: only soft discs under the figures
    bool hasSoftShadows;
    int samples;           // for each pixel, to smooth jagged edges

    bool operator==(const Quality&) const = default;

    // At normal quality, the software renderer only lights vertices: on fine meshes this looks nearly the same, but is much faster.
    static Quality At(int level, bool isSoftware, bool isWeak) {
        if (level <= 0) return {false, 0, false, 1};
        if (level == 1) return {!isSoftware, 1024, false, isWeak ? 1 : 4};
        return {true, 2048, true, 4};
    }
};

}  // namespace engine::gl
