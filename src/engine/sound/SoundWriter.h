// Packs sounds into the files that Sound reads. For the content builder and for tests.
#pragma once
#include <span>
#include <string>

namespace engine {

// Frames of one or two channels, 44100 a second, between -1 and 1. Quality goes from 0 to 1.
std::string WriteSound(std::span<const float> samples, int channels, float quality = 0.4f);

}  // namespace engine
