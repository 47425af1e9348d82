/*
 * Checks a sound file and learns its channels and length on construction, then hands out the data
 * for playing. Sounds of up to 5 seconds are unpacked at the first request and kept that way;
 * longer ones stay packed.
 */
#include "engine/sound/Sound.h"

#include <algorithm>
#include <cmath>

#include "engine/sound/SoundReader.h"

namespace engine {

constexpr double longestUnpacked = 5;  // seconds; longer ones are unpacked while they play

Sound::Sound(std::string file) : data(std::make_shared<SoundData>()) {
    data->file = std::move(file);
    const SoundReader reader(data);
    data->channels = reader.GetChannels();
    data->frames = reader.GetFrames();
}

std::shared_ptr<const SoundData> Sound::GetData() {
    if (!data->samples.empty() || GetLength() > longestUnpacked) return data;
    SoundReader reader(data);
    std::vector<float> stereo(std::size_t(data->frames) * 2);
    reader.Read(stereo.data(), int(data->frames));
    auto unpacked = std::make_shared<SoundData>(SoundData{.channels = data->channels, .frames = data->frames});
    // The reader gives one-channel sounds as two equal values in each frame, so one of the two is
    // skipped.
    for (std::size_t i = 0; i < stereo.size(); i += data->channels == 1 ? 2 : 1)
        unpacked->samples.push_back(std::int16_t(std::lround(std::clamp(stereo[i], -1.f, 1.f) * 32767)));
    return data = unpacked;
}

}  // namespace engine
