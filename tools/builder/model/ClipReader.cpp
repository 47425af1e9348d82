/*
 * Turns the lines of a clip recipe into an engine::ClipData. The head line gives name, length and
 * loop, and is read first because curves and events are checked against the length. Every further
 * line adds either an event or the curve of one channel of a bone. A bad line is noted and reading
 * goes on, so that ReadClip throws the faults of all lines together.
 */
#include "builder/model/ClipReader.h"

#include <algorithm>
#include <span>

#include "builder/model/LineReader.h"

namespace builder {
namespace {

// The figure's left is +x in recipes, and -x in the engine. Bones of the right side are written as if they were on the
// left, so that equal numbers give a symmetrical pose.
bool IsTurnedAround(const std::string& bone, engine::ClipChannel channel) {
    using engine::ClipChannel;
    const bool isSideways = channel == ClipChannel::px || channel == ClipChannel::ry || channel == ClipChannel::rz;
    // Without the suffix _r, as on the left and in the middle, the sign flips once; for _r the
    // flip and the mirroring cancel out.
    return isSideways && !bone.ends_with("_r");
}

void ReadCurve(engine::ClipData& clip, std::string bone, LineReader& line, bool isForFigures) {
    const std::string word = line.Word("a channel");
    std::span<const std::string_view> channels = engine::clipChannelNames;
    if (isForFigures) channels = channels.first(std::size_t(engine::ClipChannel::squash) + 1);
    const auto channel = std::ranges::find(channels, word);
    if (channel == channels.end()) {
        std::string known;
        for (const std::string_view name : channels) known += ' ' + std::string(name);
        throw BadLine("no channel " + word + "; there are" + known);
    }
    // The place in the list of names is the value of the channel, so clipChannelNames must stay in
    // the order of the enum.
    engine::ClipCurve curve{.channel = engine::ClipChannel(channel - channels.begin())};
    while (!line.AtEnd()) {
        const float time = line.Number("a time");
        curve.keys.push_back({time, line.Number("a value")});
    }
    if (curve.keys.empty()) throw BadLine("a curve needs times and values");
    // With less_equal two equal times count as unsorted: 0 .5 .5 is refused.
    if (!std::ranges::is_sorted(curve.keys, std::ranges::less_equal(), &engine::ClipKey::time)) throw BadLine("times must grow");
    // Times grow, so it is enough to check the first and the last.
    if (curve.keys.front().time < 0 || curve.keys.back().time > clip.length + .0001f) throw BadLine("a time outside the clip");
    const bool isBothSides = bone.ends_with("_*");
    // Keeps the underscore: arm_* becomes arm_, then arm_l and arm_r.
    if (isBothSides) bone.pop_back();
    for (const char* side : isBothSides ? std::vector<const char*>{"l", "r"} : std::vector<const char*>{""}) {
        engine::ClipCurve own = curve;
        own.bone = bone + side;
        if (isForFigures && IsTurnedAround(own.bone, own.channel))
            for (engine::ClipKey& key : own.keys) key.value = -key.value;
        clip.curves.push_back(std::move(own));
    }
}

void ReadEvent(engine::ClipData& clip, LineReader& line) {
    engine::ClipEvent event{.time = line.Number("a time"), .method = line.Word("a method")};
    while (!line.AtEnd()) event.text += (event.text.empty() ? "" : " ") + line.Word("a text");
    if (event.time < 0 || event.time > clip.length) throw BadLine("a time outside the clip");
    clip.events.push_back(std::move(event));
}

}  // namespace

engine::ClipData ReadClip(const Recipe& recipe) {
    engine::ClipData clip;
    std::vector<Fault> faults;
    const auto read = [&](const RecipeLine& line, auto how) {
        try {
            LineReader words(line.words);
            how(words);
            // Words left over after a complete entry are a fault too.
            words.End();
        } catch (const BadLine& fault) {
            faults.push_back({recipe.file, line.number, fault.what()});
        }
    };
    read(recipe.head, [&](LineReader& words) {
        words.Word("clip");
        clip.name = words.Word("a name");
        clip.length = words.Number("the length in seconds");
        clip.isLoop = words.Take("loop");
        if (clip.length <= 0) throw BadLine("a clip lasts longer than 0 seconds");
    });
    for (const RecipeLine& line : recipe.lines)
        read(line, [&](LineReader& words) {
            const std::string first = words.Word("a bone or event");
            first == "event" ? ReadEvent(clip, words) : ReadCurve(clip, first, words, !recipe.file.starts_with("clips/"));
        });
    // Events at the same time keep the order of the recipe.
    std::ranges::stable_sort(clip.events, {}, &engine::ClipEvent::time);
    if (!faults.empty()) throw Faults(std::move(faults));
    return clip;
}

}  // namespace builder
