// One kind of content that the builder makes: models, pictures, sounds, packages. To add a kind, derive from Step and
// list it in Steps.cpp.
//
// A step plans jobs; the builder runs them in parallel, and only those whose source, name or step version has changed.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "builder/Folder.h"
#include "engine/files/Package.h"

namespace builder {

// Assets with this prefix go into the package named by the next folder, which players get from the content service.
inline constexpr std::string_view delivered = "Assets/AssetsResources/Editor/AssetsBundle/";

struct Job {
    std::string name;    // "models/fox": shown while it runs, unique within a step
    std::string source;  // all that the result depends on: the same source gives the same assets
    std::function<std::vector<engine::PackedAsset>()> make;  // runs on any thread; faults are thrown as Faults
};

// An asset that an earlier round has made. The key changes when its source does.
struct BuiltAsset {
    std::string name, key;
};

class Step {
public:
    enum class Round { fromText, fromAssets, fromPictures, packages };

    virtual ~Step() = default;
    virtual std::string Name() const = 0;
    virtual int Version() const = 0;  // increase it when the same source produces different assets than before
    virtual Round When() const { return Round::fromText; }

    // `built` lists what earlier rounds made, sorted by name; the files lie in `assets`. Throws Faults.
    virtual std::vector<Job> Plan(const Folder& content, const Folder& assets, const std::vector<BuiltAsset>& built) = 0;
};

std::vector<std::unique_ptr<Step>> AllSteps();

}  // namespace builder
