// SoundReader gives the frames of a sound one after the other. Long sounds are unpacked on the way.
#pragma once
#include <vorbis/vorbisfile.h>

#include <memory>

#include "engine/sound/Sound.h"

namespace engine {

class SoundReader {
public:
    explicit SoundReader(std::shared_ptr<const SoundData>);  // throws BadBytes when it is no sound
    ~SoundReader();
    SoundReader(const SoundReader&) = delete;
    SoundReader& operator=(const SoundReader&) = delete;

    // Fills stereo frames and says how many there were; fewer only at the end.
    int Read(float* stereo, int frames);
    void Rewind();

    int GetChannels() const { return channels; }
    std::int64_t GetFrames() const { return frames; }

private:
    int ReadSamples(float* stereo, int frames);
    int ReadFile(float* stereo, int frames);

    std::shared_ptr<const SoundData> data;
    std::size_t at = 0;  // in the file or, in frames, in the samples
    std::unique_ptr<OggVorbis_File> file;
    int channels = 1;
    std::int64_t frames = 0;
    friend struct FileAccess;
};

}  // namespace engine
