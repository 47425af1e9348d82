#include "builder/pictures/PicturesStep.h"

#include <algorithm>
#include <sstream>

#include "builder/Fault.h"
#include "core/NumberText.h"
#include "engine/draw/Pixels.h"

namespace builder {
namespace {

constexpr std::string_view package = "Assets/AssetsResources/Editor/AssetsBundle/texture/";

std::string MakeGrey(const std::string& png) {
    auto pixels = engine::ReadPicture(png);
    if (!pixels) throw std::runtime_error("this is no picture");
    for (engine::Pixel& p : pixels->list) p.r = p.g = p.b = std::uint8_t(0.21f * p.r + 0.71f * p.g + 0.07f * p.b);
    return engine::WritePng(*pixels);
}

// One line: "act_5  icons/spade". A "grey" behind it asks for a second picture, act_5_gray.
struct Line {
    std::string name, picture;
    bool hasGrey = false;
};
Line ReadLine(std::string_view text) {
    const std::size_t gap = text.find("  ");
    if (gap == text.npos) throw std::runtime_error("expected: NAME  PICTURE, two blanks apart");
    std::istringstream words{std::string(text.substr(gap))};
    Line line{std::string(text.substr(0, gap)), {}};
    std::string grey;
    words >> line.picture >> grey;
    if (!grey.empty() && grey != "grey") throw std::runtime_error("expected grey, not " + grey);
    line.hasGrey = !grey.empty();
    return line;
}

}  // namespace

std::vector<Job> PicturesStep::Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) {
    std::vector<Job> jobs;
    std::vector<Fault> faults;
    const auto add = [&](const std::string& folder, const Line& line) {
        const std::string picture = line.picture + ".png", name = folder + '/' + line.name;
        const auto found = std::ranges::lower_bound(built, picture, {}, &BuiltAsset::name);
        if (found == built.end() || found->name != picture) throw std::runtime_error("there is no picture " + line.picture);
        if (std::ranges::find(jobs, name, &Job::name) != jobs.end()) throw std::runtime_error(name + " has a picture already");
        jobs.push_back({name, found->key + picture + (line.hasGrey ? " grey" : ""), [&assets, name, picture, hasGrey = line.hasGrey] {
                            const std::string bytes = assets.Read(picture), asset = std::string(package) + name;
                            std::vector<engine::PackedAsset> made{{asset + ".png", bytes}};
                            if (hasGrey) made.push_back({asset + "_gray.png", MakeGrey(bytes)});
                            return made;
                        }});
    };
    for (const std::string& file : content.Names("pictures/", ".txt")) {
        std::istringstream lines(content.Read(file));
        std::string text, folder;
        for (int number = 1; std::getline(lines, text); ++number) {
            const std::string_view line = core::Trimmed(std::string_view(text).substr(0, text.find('#')));
            try {
                if (line.empty()) continue;
                if (text.front() != ' ') folder = line;
                else add(folder, ReadLine(line));
            } catch (const std::exception& e) {
                faults.push_back({file, number, e.what()});
            }
        }
    }
    if (!faults.empty()) throw Faults(faults);
    return jobs;
}

}  // namespace builder
