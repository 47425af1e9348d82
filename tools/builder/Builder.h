// Turns the texts of content/ into assets, each a file below the folder of assets with its full name. Builds only what
// has changed since the last time and removes assets without a source.
#pragma once
#include <functional>
#include <memory>

#include "builder/Fault.h"
#include "builder/Step.h"

namespace builder {

struct Report {
    int made = 0, kept = 0;     // jobs
    std::vector<Fault> faults;  // sorted by place; everything without faults is still built
};

class Builder {
public:
    Builder(Folder c, Folder a, std::vector<std::unique_ptr<Step>> s) : content(std::move(c)), assets(std::move(a)), steps(std::move(s)) {}

    // Called when a job ends, one call at a time: how much of all the work is done, from 0 to 1, and the job's name.
    std::function<void(double done, const std::string& name)> onProgress;
    unsigned threads = 0;  // 0 = one for each core

    Report Run();

private:
    Folder content, assets;
    std::vector<std::unique_ptr<Step>> steps;
};

}  // namespace builder
