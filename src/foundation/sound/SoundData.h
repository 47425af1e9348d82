// One entry of the catalogue of sounds: its path below SfxPlaylist/, and its tag.
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/sound/Sound.h"

struct SoundData {
    std::string name;
    bool isEnable = true, isPlay = true;
    std::string path, message, tag;
    std::int32_t takes = 1;  // number of variants: one of "hop", "hop_2", "hop_3" is played at random
    engine::Asset<engine::Sound> fill;

    engine::Sound* getclip() const;  // none if it doesn't exist
    static const SoundData* Find(const std::vector<SoundData>&, std::string_view tag, std::int32_t indexDefault);
    static engine::Sound* reload(std::string_view path);
    FIELDS(name, isEnable, isPlay, path, message, tag, takes, fill);
};
