/*
 * Plans the pictures of models: icons as the text files below icons/ describe them, and portraits
 * for all critters with a portrait mesh. The Planner first reads all files, where each line gives
 * views to one or more meshes, and then turns views and critters into jobs. A job sends its model
 * to the shared IconStudio, waits, and has InkIcon make the small picture. Faulty lines are
 * collected and reported together by a job of their own.
 */
#include "builder/icons/IconsStep.h"

#include <map>
#include <sstream>

#include "builder/Fault.h"
#include "builder/icons/IconInk.h"
#include "builder/icons/IconStudio.h"

namespace builder {
namespace {

constexpr int iconSize = 256;
constexpr std::string_view models = "models/", critterModels = "models/critters/", portrait = ".portrait.mesh",
                           stance = "clips/idle_main.clip";

// How a picture is taken.
struct View {
    float yaw = 0, pitch = 0, roll = 0, foot = -1e9f;
    engine::Color seat{0.94f, 0.24f, 0.31f, 1};
    bool isPortrait = false;
};

// "-20 12 0 seat 2f97ff"
View ReadView(std::istringstream& words) {
    View view;
    if (!(words >> view.yaw >> view.pitch >> view.roll)) throw std::runtime_error("expected: MODEL yaw pitch roll");
    for (std::string word, color; words >> word;) {
        // A word whose value is missing or unreadable falls through to the throw below, as an
        // unknown word does.
        if (word == "foot" && words >> view.foot) continue;
        if (word == "seat" && words >> color && engine::ReadText('#' + color, view.seat)) continue;
        throw std::runtime_error("expected foot HEIGHT or seat RRGGBB, not " + word);
    }
    return view;
}

// Collects views and faults over several calls of ReadFile; MakeJobs comes last and is called
// once, since it moves the jobs out.
class Planner {
public:
    // The jobs share the studio with the Planner, which is gone when they run; the last owner ends
    // its thread. The Folder is only referred to and has to outlive the jobs.
    Planner(const Folder& a, const std::vector<BuiltAsset>& built) : assets(a), studio(std::make_shared<IconStudio>()) {
        for (const BuiltAsset& asset : built) keys[asset.name] = asset.key;
    }

    void ReadFile(const std::string& file, const std::string& text) {
        std::istringstream lines(text);
        std::string line;
        for (int number = 1; std::getline(lines, line); ++number) {
            // Everything from # on is a remark, which is why a seat colour is written without it
            // and ReadView puts it in front.
            std::istringstream words(line.substr(0, line.find('#')));
            std::string model;
            if (!(words >> model)) continue;
            try {
                // Errors are caught line by line, so that one run reports all of them.
                if (!SetView(model, ReadView(words))) throw std::runtime_error("no model " + model);
            } catch (const std::exception& e) {
                faults.push_back({file, number, e.what()});
            }
        }
    }

    std::vector<Job> MakeJobs() {
        // "models/boat.portrait.mesh" becomes "icons/boat": the folders are dropped, so the last
        // part of the name has to be unique among the views.
        for (const auto& [mesh, view] : views)
            Add("icons/" + mesh.substr(mesh.rfind('/') + 1, mesh.size() - mesh.rfind('/') - 1 - portrait.size()), mesh, {}, view);
        // Add may insert the stance into keys while this loop runs over them; a std::map keeps its
        // iterators valid then.
        for (const auto& [name, key] : keys)
            if (name.starts_with(critterModels) && name.ends_with(portrait))
                Add("portraits/" + name.substr(critterModels.size(), name.size() - critterModels.size() - portrait.size()), name,
                    std::string(stance), {.yaw = -18, .pitch = 4, .isPortrait = true});
        // The faults are thrown when this job runs and not while planning, so the jobs for the
        // correct lines are still returned.
        if (!faults.empty())
            jobs.push_back({"icons", {}, [faults = faults]() -> std::vector<engine::PackedAsset> { throw Faults(faults); }});
        return std::move(jobs);
    }

private:
    // A name that ends in * means all models with that beginning.
    bool SetView(const std::string& model, const View& view) {
        const bool isMany = model.ends_with('*');
        const std::string start = std::string(models) + (isMany ? model.substr(0, model.size() - 1) : model + std::string(portrait));
        bool isFound = false;
        // The map is sorted, so names with the same beginning lie side by side from lower_bound
        // on, and the loop can stop at the first other one.
        for (auto at = keys.lower_bound(start); at != keys.end() && at->first.starts_with(start); ++at)
            if (at->first.ends_with(portrait)) {
                // A later line replaces an earlier one, so a line with * has to stand before its
                // exceptions.
                views[at->first] = view;
                isFound = true;
            }
        return isFound;
    }

    void Add(const std::string& name, const std::string& mesh, const std::string& clip, const View& view) {
        std::ostringstream source;
        std::string seat;
        engine::WriteText(seat, view.seat);
        // The keys stand for the bytes of mesh and clip, and the view is written out in numbers,
        // so a change to any of these makes the picture anew. A clip that isn't built has an empty
        // key.
        source << keys[mesh] << ' ' << (clip.empty() ? "" : keys[clip]) << ' ' << view.yaw << ' ' << view.pitch << ' ' << view.roll << ' '
               << view.foot << ' ' << seat;
        jobs.push_back({name, source.str(), [&assets = assets, studio = studio, name, mesh, clip, view] {
                            // Without its clip the model is still taken: Set::Take leaves the pose
                            // alone when the bytes are empty.
                            const std::string movement = clip.empty() || !assets.Has(clip) ? "" : assets.Read(clip);
                            const engine::Pixels large = studio->Take(
                                {assets.Read(mesh), movement, view.yaw, view.pitch, view.roll, view.foot, view.seat, view.isPortrait});
                            return std::vector<engine::PackedAsset>{{name + ".png", engine::WritePng(InkIcon(large, iconSize))}};
                        }});
    }

    const Folder& assets;
    std::shared_ptr<IconStudio> studio;
    std::map<std::string, std::string> keys;  // of what is built
    std::map<std::string, View> views;        // by the name of the mesh
    std::vector<Job> jobs;
    std::vector<Fault> faults;
};

}  // namespace

std::vector<Job> IconsStep::Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) {
    Planner planner(assets, built);
    for (const std::string& file : content.Names("icons/", ".txt")) planner.ReadFile(file, content.Read(file));
    return planner.MakeJobs();
}

}  // namespace builder
