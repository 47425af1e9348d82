/*
 * Plans the jobs that turn recipes into meshes and clips. Plan reads the text files below models/
 * into one shared set of recipes and chooses by kind and folder what each becomes. The jobs do
 * their reading of recipes and making of meshes only when they are run, and they share ownership
 * of the set, because the recipes they point to live in it.
 */
#include "builder/model/ModelsStep.h"

#include "builder/model/ClipReader.h"
#include "builder/model/MeshMaker.h"
#include "builder/model/ModelReader.h"

namespace builder {
namespace {

using SharedRecipes = std::shared_ptr<const Recipes>;

constexpr std::string_view critters = "models/critters/", costumeModels = "models/costumes/";

// One mesh of one or more recipes that are read after each other.
Job MeshJob(const SharedRecipes& recipes, const std::string& name, const std::vector<const Recipe*>& layers) {
    Job job{name, {}, {}};
    // The source takes in the recipes that a layer uses, so a change in a macro shows in each mesh
    // built with it.
    for (const Recipe* layer : layers) job.source += recipes->Source(*layer) + '\n';
    // The layers are bare pointers into the set; the captured recipes keep them valid after Plan
    // has returned.
    job.make = [recipes, name, layers] {
        ModelReader reader(*recipes);
        for (const Recipe* layer : layers) reader.Read(*layer);
        const auto meshes = MakeMeshes(reader.Finish());
        return std::vector<engine::PackedAsset>{
            {name + ".mesh", meshes[int(Fineness::match)].Write()},
            {name + ".menu.mesh", meshes[int(Fineness::menu)].Write()},
            {name + ".portrait.mesh", meshes[int(Fineness::portrait)].Write()},
        };
    };
    return job;
}

Job ClipJob(const SharedRecipes& recipes, const Recipe& recipe) {
    // The reference to the recipe is held valid by the shared pointer beside it.
    return {"clips/" + recipe.name, recipes->Source(recipe), [recipes, &recipe] {
                return std::vector<engine::PackedAsset>{{"clips/" + recipe.name + ".clip", ReadClip(recipe).Write()}};
            }};
}

// Gives one mesh without a costume and one for each costume model. The critter is the first layer,
// as a costume refers to its bones and points.
void AddWardrobe(std::vector<Job>& jobs, const SharedRecipes& recipes, const Recipe& critter) {
    const std::string folder = std::string(critters) + critter.name + '/';
    jobs.push_back(MeshJob(recipes, folder + "bare", {&critter}));
    for (const auto& [key, costume] : recipes->All())
        if (costume.kind == Recipe::Kind::model && costume.file.starts_with(costumeModels))
            jobs.push_back(MeshJob(recipes, folder + costume.name, {&critter, &costume}));
}

}  // namespace

std::vector<Job> ModelsStep::Plan(const Folder& content, const Folder&, const std::vector<BuiltAsset>&) {
    const auto all = std::make_shared<Recipes>();
    for (const std::string& file : content.Names("models/", ".txt")) all->Add(file, content.Read(file));
    const SharedRecipes recipes = all;

    std::vector<Job> jobs;
    // Faults found while splitting the files are thrown by a job of their own, so planning still
    // goes through for the other recipes.
    if (!all->faults.empty())
        jobs.push_back({"recipes", {}, [recipes]() -> std::vector<engine::PackedAsset> { throw Faults(recipes->faults); }});
    // Macros make nothing by themselves, and costumes are made only together with a critter.
    for (const auto& [key, recipe] : recipes->All()) {
        // Keeps the slash at the end: models/blocks/lawn.txt gives models/blocks/.
        const std::string folder = recipe.file.substr(0, recipe.file.rfind('/') + 1);
        if (recipe.kind == Recipe::Kind::clip) jobs.push_back(ClipJob(recipes, recipe));
        else if (recipe.kind == Recipe::Kind::macro || recipe.file.starts_with(costumeModels)) continue;
        else if (recipe.file.starts_with(critters)) AddWardrobe(jobs, recipes, recipe);
        else jobs.push_back(MeshJob(recipes, folder + recipe.name, {&recipe}));
    }
    return jobs;
}

}  // namespace builder
