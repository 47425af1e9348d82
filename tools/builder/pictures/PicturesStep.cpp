/*
 * Turns each line that ReadPictureTexts finds into a job that copies a built picture to a new name
 * and may add a grey copy. Plan checks the whole list first and throws its faults together, so no
 * jobs come back while a line is wrong. The pictures are read only when a job runs.
 */
#include "builder/pictures/PicturesStep.h"

#include <algorithm>

#include "builder/pictures/PictureText.h"
#include "engine/draw/Pixels.h"

namespace builder {
namespace {

std::string MakeGrey(const std::string& png) {
    auto pixels = engine::ReadPicture(png);
    if (!pixels) throw std::runtime_error("this is not a picture");
    // The factors add up to 0.99, so white 255 becomes 252 and nothing overflows; alpha stays as
    // it was.
    for (engine::Pixel& p : pixels->list) p.r = p.g = p.b = std::uint8_t(0.21f * p.r + 0.71f * p.g + 0.07f * p.b);
    return engine::WritePng(*pixels);
}

}  // namespace

std::vector<Job> PicturesStep::Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) {
    std::vector<Job> jobs;
    std::vector<Fault> faults;
    for (const PictureLine& line : ReadPictureTexts(content, faults)) {
        const std::string picture = line.picture + ".png", name = line.folder + '/' + line.name;
        // A binary search, so built must be sorted by name.
        const auto found = std::ranges::lower_bound(built, picture, {}, &BuiltAsset::name);
        if (found == built.end() || found->name != picture) faults.push_back({line.file, line.line, "there is no picture " + line.picture});
        else if (std::ranges::find(jobs, name, &Job::name) != jobs.end())
            faults.push_back({line.file, line.line, name + " already has a picture"});
        else jobs.push_back({name, found->key + picture + (line.hasGrey ? " grey" : ""), [&assets, name, picture, hasGrey = line.hasGrey] {
                                 // Runs after Plan has returned: assets is held by reference and
                                 // must outlive the job, the rest is copied.
                                 const std::string bytes = assets.Read(picture), asset = std::string(delivered) + "texture/" + name;
                                 std::vector<engine::PackedAsset> made{{asset + ".png", bytes}};
                                 if (hasGrey) made.push_back({asset + "_gray.png", MakeGrey(bytes)});
                                 return made;
                             }});
    }
    if (!faults.empty()) throw Faults(faults);
    return jobs;
}

}  // namespace builder
