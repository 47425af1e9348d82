/*
 * Packs interleaved float samples into an Ogg Vorbis file in memory. WriteSound feeds a Packer
 * piece by piece; each piece passes through the encoder, which yields blocks, then packets, then
 * pages that are appended to the file. An Add without frames has to come last, or the end of the
 * sound would be missing.
 */
#include "engine/sound/SoundWriter.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <stdexcept>

#include "engine/sound/Sound.h"

namespace engine {
namespace {

// The library's states, freed in the right order.
class Packer {
public:
    Packer(int channels, float quality) {
        vorbis_info_init(&info);
        if (vorbis_encode_init_vbr(&info, channels, Sound::rate, quality) != 0) throw std::runtime_error("a sound cannot be packed");
        vorbis_comment_init(&comment);
        vorbis_analysis_init(&state, &info);
        vorbis_block_init(&state, &block);
        ogg_stream_init(&stream, 1);
        ogg_packet first, second, third;
        vorbis_analysis_headerout(&state, &comment, &first, &second, &third);
        for (ogg_packet* header : {&first, &second, &third}) ogg_stream_packetin(&stream, header);
        // Flushing writes the headers out even though they don't fill a page, because the sound
        // itself must begin on a new page.
        TakePages(ogg_stream_flush);
    }
    ~Packer() {
        // The reverse of the order of creation: the block refers to the state and the state to
        // info, so info goes last.
        ogg_stream_clear(&stream);
        vorbis_block_clear(&block);
        vorbis_dsp_clear(&state);
        vorbis_comment_clear(&comment);
        vorbis_info_clear(&info);
    }
    Packer(const Packer&) = delete;

    // No frames end the sound.
    void Add(const float* samples, int frames) {
        float** to = vorbis_analysis_buffer(&state, std::max(frames, 1));
        // Spreads interleaved samples over the channels: with two channels, sample 5 goes to
        // channel 1 as frame 2.
        for (int i = 0; i < frames * info.channels; ++i) to[i % info.channels][i / info.channels] = samples[i];
        vorbis_analysis_wrote(&state, frames);
        // The encoder holds samples back until a block is complete, so one call of Add may yield
        // no block or several.
        while (vorbis_analysis_blockout(&state, &block) == 1) {
            vorbis_analysis(&block, nullptr);
            vorbis_bitrate_addblock(&block);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
                ogg_stream_packetin(&stream, &packet);
                TakePages(ogg_stream_pageout);
            }
        }
    }

    std::string file;

private:
    void TakePages(int (*take)(ogg_stream_state*, ogg_page*)) {
        for (ogg_page page; take(&stream, &page) != 0;) {
            file.append(reinterpret_cast<char*>(page.header), std::size_t(page.header_len));
            file.append(reinterpret_cast<char*>(page.body), std::size_t(page.body_len));
        }
    }

    vorbis_info info;
    vorbis_comment comment;
    vorbis_dsp_state state;
    vorbis_block block;
    ogg_stream_state stream;
};

}  // namespace

std::string WriteSound(std::span<const float> samples, int channels, float quality) {
    constexpr int atOnce = 4096;
    Packer packer(channels, quality);
    const int frames = int(samples.size()) / channels;
    // 10000 frames go in as 4096, 4096 and 1808. Samples that don't fill a last frame were already
    // dropped by the division.
    for (int done = 0; done < frames; done += atOnce) packer.Add(samples.data() + done * channels, std::min(atOnce, frames - done));
    packer.Add(nullptr, 0);
    return std::move(packer.file);
}

}  // namespace engine
