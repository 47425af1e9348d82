// Where cameras draw on the graphics card: colour and depth of one size. With several samples a pixel, the smoothed
// picture is a copy, made by Finish(); what needs no smoothing may then be drawn over it at less cost.
#pragma once
#include <cstdint>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine::gl {

class Surface {
public:
    Surface(int width, int height, int samples);
    ~Surface();
    Surface(const Surface&) = delete;

    void Begin() const;         // what is drawn from now on goes here
    void Finish() const;        // smooths
    void BeginSmoothed() const; // after that
    std::uint32_t GetPicture() const { return picture; }
    void CopyToWindow() const;
    void Read(std::vector<Pixel>&) const;

    const int width, height, samples;

private:
    std::uint32_t picture = 0, depth = 0, sampled = 0, sampledDepth = 0;
    std::uint32_t pictureFrame = 0, sampledFrame = 0;
};

}  // namespace engine::gl
