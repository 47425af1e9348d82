/*
 * Plans one job for each part of each song and for each take of each effect. Plan() reads all
 * texts into one SoundBook and finishes it first, so a fault in the recipes throws before any job
 * exists. The jobs render later, each with Perform() and then Pack().
 */
#include "builder/sound/SoundsStep.h"

#include "builder/sound/Performance.h"
#include "engine/sound/SoundWriter.h"

namespace builder {
namespace {

// One channel is enough when both sides are alike.
std::string Pack(const Wave& wave) {
    std::vector<float> left;
    for (std::size_t i = 0; i < wave.samples.size(); i += 2) {
        // The first frame that differs at all decides for two channels.
        if (wave.samples[i] != wave.samples[i + 1]) return engine::WriteSound(wave.samples, 2);
        left.push_back(wave.samples[i]);
    }
    return engine::WriteSound(left, 1);
}

}  // namespace

std::vector<Job> SoundsStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    const auto book = std::make_shared<SoundBook>();
    std::string source;
    for (const std::string& file : content.Names("sounds/", ".txt")) {
        const std::string text = content.Read(file);
        book->Add(file, text);
        source += text;
    }
    book->Finish();

    std::vector<Job> jobs;
    const auto add = [&](const std::string& name, auto perform) {
        // The job holds the book because perform has only references into it, which must outlive
        // Plan(). Its source is the text of all files, as an instrument may come from another file
        // than the sound.
        jobs.push_back({"sounds/" + name, source, [book, name, perform] {
                            return std::vector<engine::PackedAsset>{{"SfxPlaylist/" + name + ".ogg", Pack(perform())}};
                        }});
    };
    for (const auto& [songName, song] : book->songs)
        for (const auto& [partName, part] : song.parts)
            add("music/" + songName + '_' + partName, [&song, &part] { return Perform(song, part); });
    for (const auto& [name, effect] : book->effects)
        for (int take = 0; take < effect.takes; ++take)
            add(take ? name + '_' + std::to_string(take + 1) : name, [&effect, take] { return Perform(effect, take); });
    return jobs;
}

}  // namespace builder
