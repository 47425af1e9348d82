// Sound: an effect or a piece of music. Its length is also known on machines without a sound device.
#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Asset.h"

namespace engine {

// The data for the mixing thread. It exists while a voice needs it, even after the resource is destroyed.
struct SoundData {
    std::string file;                   // Ogg Vorbis, 44100 frames a second, one or two channels
    int channels = 1;
    std::int64_t frames = 0;
    std::vector<std::int16_t> samples;  // short sounds are unpacked when first played
};

class Sound : public Resource {
public:
    static constexpr int rate = 44100;

    explicit Sound(std::string file);  // throws BadBytes when it is none

    double GetLength() const { return double(data->frames) / rate; }
    std::shared_ptr<const SoundData> GetData();  // ready to be played

private:
    std::shared_ptr<SoundData> data;
};

}  // namespace engine
