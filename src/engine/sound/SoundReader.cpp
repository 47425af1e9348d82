/*
 * Gives the frames of a sound as stereo floats, either from unpacked samples or by unpacking an
 * Ogg Vorbis file held in memory. The constructor chooses the way by whether samples exist, and
 * from then on the presence of file decides in Read and Rewind. The position is a byte offset into
 * the file in one case and a frame number in the other.
 */
#include "engine/sound/SoundReader.h"

#include <algorithm>
#include <cstring>

#include "engine/files/Bytes.h"

namespace engine {

// Lets the library read the file from memory.
struct FileAccess {
    static std::size_t Read(void* to, std::size_t size, std::size_t count, void* reader) {
        auto& r = *static_cast<SoundReader*>(reader);
        // Seek refuses places beyond the end, so this subtraction can't wrap around. At the end it
        // gives 0, which the library takes as the end of the file.
        const std::size_t bytes = std::min(size * count, r.data->file.size() - r.at);
        std::memcpy(to, r.data->file.data() + r.at, bytes);
        r.at += bytes;
        return size ? bytes / size : 0;
    }
    static int Seek(void* reader, ogg_int64_t offset, int from) {
        auto& r = *static_cast<SoundReader*>(reader);
        const auto size = ogg_int64_t(r.data->file.size());
        const ogg_int64_t to = offset + (from == SEEK_SET ? 0 : from == SEEK_CUR ? ogg_int64_t(r.at) : size);
        if (to < 0 || to > size) return -1;
        r.at = std::size_t(to);
        return 0;
    }
    static long Tell(void* reader) { return long(static_cast<SoundReader*>(reader)->at); }
};

SoundReader::SoundReader(std::shared_ptr<const SoundData> d) : data(std::move(d)) {
    if (!data->samples.empty()) {
        channels = data->channels;
        frames = data->frames;
        return;
    }
    file = std::make_unique<OggVorbis_File>();
    // The library keeps this pointer for its callbacks, so the reader must stay at its address.
    // There is no close callback, as the bytes belong to data. Seek and Tell are needed for the
    // total length and for Rewind.
    if (ov_open_callbacks(this, file.get(), nullptr, 0, {FileAccess::Read, FileAccess::Seek, nullptr, FileAccess::Tell}) != 0) {
        file.reset();
        throw BadBytes("not a sound");
    }
    const vorbis_info* info = ov_info(file.get(), -1);
    channels = info->channels;
    frames = ov_pcm_total(file.get(), -1);
    if (info->rate == Sound::rate && (channels == 1 || channels == 2) && frames > 0) return;
    // The destructor doesn't run when the constructor throws, so the library's state is freed
    // here.
    ov_clear(file.get());
    file.reset();
    throw BadBytes("not a sound of 44100 frames a second and one or two channels");
}

SoundReader::~SoundReader() {
    if (file) ov_clear(file.get());
}

int SoundReader::Read(float* stereo, int wanted) { return file ? ReadFile(stereo, wanted) : ReadSamples(stereo, wanted); }

int SoundReader::ReadSamples(float* stereo, int wanted) {
    const int count = int(std::min<std::int64_t>(wanted, frames - std::int64_t(at)));
    const std::int16_t* from = data->samples.data() + at * std::size_t(channels);
    for (int i = 0; i < count; ++i, from += channels) {
        stereo[i * 2] = float(from[0]) / 32768;
        // With one channel, channels - 1 is 0 and both sides get the same sample; with two, it is
        // 1, the right one.
        stereo[i * 2 + 1] = float(from[channels - 1]) / 32768;
    }
    at += std::size_t(count);
    return count;
}

int SoundReader::ReadFile(float* stereo, int wanted) {
    int done = 0;
    while (done < wanted) {
        float** channel = nullptr;
        int part = 0;  // a file may hold several sounds in a row, each with channels of its own
        const long count = ov_read_float(file.get(), &channel, wanted - done, &part);
        // A hole is a gap in the data, after which reading can go on; 0 is the end, and other
        // negative results are treated like it.
        if (count == OV_HOLE) continue;
        if (count <= 0) break;
        const int last = ov_info(file.get(), part)->channels - 1;
        for (long i = 0; i < count; ++i, ++done) {
            stereo[done * 2] = channel[0][i];
            stereo[done * 2 + 1] = channel[last][i];
        }
    }
    return done;
}

void SoundReader::Rewind() {
    if (file) ov_pcm_seek(file.get(), 0);
    else at = 0;
}

}  // namespace engine
