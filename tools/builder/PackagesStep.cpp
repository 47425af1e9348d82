/*
 * Sorts the built assets below the delivered prefix by the folder that follows it and plans one
 * job for each such folder. Planning looks only at names and keys; the bytes are read when the job
 * runs, which then returns the package and its digest together.
 */
#include "builder/PackagesStep.h"

#include <map>

namespace builder {

std::vector<Job> PackagesStep::Plan(const Folder&, const Folder& assets, const std::vector<BuiltAsset>& built) {
    std::map<std::string, std::vector<BuiltAsset>> packages;
    for (const BuiltAsset& asset : built) {
        if (!asset.name.starts_with(delivered)) continue;
        const std::string rest = asset.name.substr(delivered.size());
        // With a rest of "fox/a.png" the package is "fox"; without a slash find gives npos and the
        // whole rest becomes the name.
        packages[rest.substr(0, rest.find('/'))].push_back(asset);
    }

    std::vector<Job> jobs;
    for (const auto& [name, list] : packages) {
        Job job{"AssetsBundle/" + name, {}, {}};
        for (const BuiltAsset& asset : list) job.source += asset.name + ' ' + asset.key + '\n';
        // The Folder is held by reference and has to outlive the job, while list is copied because
        // packages ends with this call.
        job.make = [&assets, list, package = job.name] {
            std::vector<engine::PackedAsset> packed;
            for (const BuiltAsset& asset : list) packed.push_back({asset.name, assets.Read(asset.name)});
            const std::string bytes = engine::WritePackage(packed);
            return std::vector<engine::PackedAsset>{{package, bytes}, {package + ".sha256", core::Hex(core::Sha256(bytes))}};
        };
        jobs.push_back(std::move(job));
    }
    return jobs;
}

}  // namespace builder
