/*
 * Plans one job for each chart text and one for each recipe in the clip texts. A chart is packed
 * as the very text that was read; the ChartPlan made from it just brings out its faults, which
 * PackChart passes on with the name of the file. The clip texts are gathered in one Recipes first,
 * and its faults stop Plan before it returns any job.
 */
#include "builder/motion/MotionStep.h"

#include <filesystem>

#include "builder/model/ClipReader.h"
#include "engine/motion/StateChart.h"

namespace builder {
namespace {

std::vector<engine::PackedAsset> PackChart(const std::string& file, const std::string& text) {
    try {
        const engine::ChartPlan chart(text);  // not a resource: only the thread that draws icons may use those
    } catch (const engine::StateChart::Faults& thrown) {
        std::vector<Fault> faults;
        for (const auto& fault : thrown.list) faults.push_back({file, fault.line, fault.text});
        throw Faults(std::move(faults));
    }
    return {{"charts/" + std::filesystem::path(file).stem().string() + ".chart", text}};
}

}  // namespace

std::vector<Job> MotionStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    std::vector<Job> jobs;
    for (const std::string& file : content.Names("charts/", ".txt")) {
        const std::string text = content.Read(file);
        jobs.push_back({file, text, [file, text] { return PackChart(file, text); }});
    }
    const auto recipes = std::make_shared<Recipes>();
    for (const std::string& file : content.Names("clips/", ".txt")) recipes->Add(file, content.Read(file));
    if (!recipes->faults.empty()) throw Faults(recipes->faults);
    // The jobs share ownership of recipes, because recipe is a reference into its map. A model or
    // macro gets a job too, which fails when it runs.
    for (const auto& [key, recipe] : recipes->All())
        jobs.push_back({"clips/" + recipe.name, recipes->Source(recipe), [recipes, &recipe] {
                            if (recipe.kind != Recipe::Kind::clip)
                                throw Faults({{recipe.file, recipe.head.number, "only clips belong here"}});
                            return std::vector<engine::PackedAsset>{{"clips/" + recipe.name + ".clip", ReadClip(recipe).Write()}};
                        }});
    return jobs;
}

}  // namespace builder
