#include "builder/icons/IconsStep.h"

#include <map>
#include <sstream>

#include "builder/Fault.h"
#include "builder/icons/IconInk.h"
#include "builder/icons/IconStudio.h"

namespace builder {
namespace {

constexpr int iconSize = 256;
constexpr std::string_view critters = "models/critters/", portrait = ".portrait.mesh", stance = "clips/idle.clip";

struct Icon {
    std::string name, mesh, clip;  // full names of assets; the clip only for figures
    float yaw = 0, pitch = 0, roll = 0, foot = -1e9f;
    engine::Color seat{0.94f, 0.24f, 0.31f, 1};
};

// "bomb items/bomb -20 12 0 seat 2f97ff"
Icon ReadIcon(std::istringstream& line) {
    Icon icon;
    std::string model, word;
    if (!(line >> icon.name >> model >> icon.yaw >> icon.pitch >> icon.roll)) throw std::runtime_error("expected: NAME MODEL yaw pitch roll");
    while (line >> word) {
        std::string color;
        if (word == "foot" && line >> icon.foot) continue;
        if (word == "seat" && line >> color && engine::ReadText('#' + color, icon.seat)) continue;
        throw std::runtime_error("expected foot HEIGHT or seat RRGGBB, not " + word);
    }
    icon.name = "icons/" + icon.name, icon.mesh = "models/" + model + std::string(portrait);
    return icon;
}

class Planner {
public:
    Planner(const Folder& a, const std::vector<BuiltAsset>& built) : assets(a), studio(std::make_shared<IconStudio>()) {
        for (const BuiltAsset& asset : built) keys[asset.name] = asset.key;
    }

    void ReadFile(const std::string& file, const std::string& text) {
        std::istringstream lines(text);
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            line = line.substr(0, line.find('#'));
            if (line.find_first_not_of(" \t\r") == line.npos) continue;
            try {
                std::istringstream words(line);
                const Icon icon = ReadIcon(words);
                if (!keys.contains(icon.mesh)) throw std::runtime_error("no model " + icon.mesh.substr(0, icon.mesh.find('.')));
                Add(icon);
            } catch (const std::exception& e) {
                faults.push_back({file, number, e.what()});
            }
        }
    }

    void AddPortraits() {
        for (const auto& [name, key] : keys)
            if (name.starts_with(critters) && name.ends_with(portrait))
                Add({.name = "portraits/" + name.substr(critters.size(), name.size() - critters.size() - portrait.size()), .mesh = name, .clip = std::string(stance), .yaw = -18, .pitch = 4, .foot = 0.4f});
    }

    std::vector<Job> jobs;
    std::vector<Fault> faults;

private:
    void Add(const Icon& icon) {
        std::ostringstream source;
        std::string seat;
        source << keys[icon.mesh] << ' ' << (icon.clip.empty() ? "" : keys[icon.clip]) << ' ' << icon.yaw << ' ' << icon.pitch << ' ' << icon.roll << ' ' << icon.foot;
        engine::WriteText(seat, icon.seat);
        source << ' ' << seat;
        jobs.push_back({icon.name, source.str(), [&assets = assets, studio = studio, icon] {
                            const std::string clip = icon.clip.empty() || !assets.Has(icon.clip) ? "" : assets.Read(icon.clip);
                            const engine::Pixels large = studio->Take({assets.Read(icon.mesh), clip, icon.yaw, icon.pitch, icon.roll, icon.foot, icon.seat});
                            return std::vector<engine::PackedAsset>{{icon.name + ".png", engine::WritePng(InkIcon(large, iconSize))}};
                        }});
    }

    const Folder& assets;
    std::shared_ptr<IconStudio> studio;
    std::map<std::string, std::string> keys;
};

}  // namespace

std::vector<Job> IconsStep::Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) {
    Planner planner(assets, built);
    for (const std::string& file : content.Names("icons/", ".txt")) planner.ReadFile(file, content.Read(file));
    planner.AddPortraits();
    if (!planner.faults.empty()) planner.jobs.push_back({"icons", {}, [faults = planner.faults]() -> std::vector<engine::PackedAsset> { throw Faults(faults); }});
    return planner.jobs;
}

}  // namespace builder
