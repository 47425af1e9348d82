/*
 * Builds assets in four rounds, one after the other, because the steps of a later round plan with
 * the assets of earlier ones. Each planned job gets a key; if the last run has the same key and
 * the assets are still there, the job is kept, otherwise threads make it. Both ways end in `now`,
 * from which Finish removes outdated assets and writes the memory for the next run. The threads
 * share `now` and the report under one lock.
 */
#include "builder/Builder.h"

#include <algorithm>
#include <atomic>
#include <cmath>
#include <map>
#include <mutex>
#include <set>
#include <thread>

#include "core/Digest.h"
#include "core/Json.h"

namespace builder {
namespace {

// The results of a job, saved beside the assets for the next run.
struct JobRecord {
    std::string Job, Key;
    std::vector<std::string> Assets;
    FIELDS(Job, Key, Assets);
};
struct Memory {
    std::vector<JobRecord> Jobs;
    FIELDS(Jobs);
};
using Records = std::map<std::string, JobRecord>;
constexpr const char* memoryFile = "built.json";

Records LastRun(const Folder& assets) {
    Records records;
    try {
        Memory memory;
        if (assets.Has(memoryFile)) core::FromJson(assets.Read(memoryFile), memory);
        for (JobRecord& record : memory.Jobs) records[record.Job] = std::move(record);
    } catch (const std::exception&) {
        return {};  // damaged: everything is built again
    }
    return records;
}

// The share of a whole build's time at which each round begins. The work of later rounds is only known when they begin.
constexpr double startOfRound[] = {0, 0.45, 0.98, 0.99, 1};

struct PlannedJob {
    Job job;
    std::string id, key;
};

// The work of one run: every job ends up in `now`, with its assets in the folder, or in the faults.
class Run {
public:
    Run(const Folder& c, const Folder& a, const Builder& b) : content(c), assets(a), builder(b), before(LastRun(a)) {}

    // Plans all steps before any job of the round is made. A later step therefore sees the kept
    // assets of earlier steps in this round, but not those that still have to be made. Faults in
    // one plan don't stop the other steps.
    void Round(Step::Round which, const std::vector<Step*>& steps) {
        std::vector<PlannedJob> toMake;
        for (Step* step : steps) {
            try {
                for (Job& job : step->Plan(content, assets, Built())) Take(*step, std::move(job), toMake);
            } catch (const Faults& faults) {
                Blame(faults.list);
                KeepAll(*step);
            }
        }
        // These three must be set before the threads start, because Done reads them after each
        // job.
        round = std::size_t(which);
        madeBefore = report.made;
        total = toMake.size();
        MakeAll(toMake);
    }

    // A job that failed isn't in `now`, so it is made again next time, and its old assets go
    // unless another job lists them. All wanted names are collected first, so an asset that moved
    // to another job stays.
    Report Finish() {
        Memory memory;
        std::set<std::string> wanted;
        for (const auto& [id, record] : now) {
            wanted.insert(record.Assets.begin(), record.Assets.end());
            memory.Jobs.push_back(record);
        }
        for (const auto& [id, record] : before)
            for (const std::string& name : record.Assets)
                if (!wanted.contains(name)) assets.Remove(name);
        const std::string text = core::ToJson(memory, {.indent = true});
        // By its date, tools/content sees whether something has changed.
        if (!assets.Has(memoryFile) || assets.Read(memoryFile) != text) assets.Write(memoryFile, text);
        // A fault in a text that many assets share is reported once.
        std::ranges::sort(report.faults);
        const auto repeated = std::ranges::unique(report.faults);
        report.faults.erase(repeated.begin(), repeated.end());
        return std::move(report);
    }

private:
    std::vector<BuiltAsset> Built() const {
        std::vector<BuiltAsset> list;
        for (const auto& [id, record] : now)
            for (const std::string& name : record.Assets) list.push_back({name, record.Key});
        // Sorted by name, since `now` is ordered by job and the steps should get a list that
        // doesn't depend on that.
        std::ranges::sort(list, {}, &BuiltAsset::name);
        return list;
    }

    void Take(const Step& step, Job job, std::vector<PlannedJob>& toMake) {
        PlannedJob planned{std::move(job), {}, {}};
        planned.id = step.Name() + ": " + planned.job.name;
        // The step's version is part of the key, so raising it from 3 to 4 rebuilds all of its
        // jobs although their sources are the same.
        planned.key = core::Hex(core::Sha256(planned.id + '\n' + std::to_string(step.Version()) + '\n' + planned.job.source));
        const auto last = before.find(planned.id);
        if (last != before.end() && last->second.Key == planned.key &&
            std::ranges::all_of(last->second.Assets, [&](const std::string& name) { return assets.Has(name); })) {
            now[planned.id] = last->second;
            ++report.kept;
        } else {
            toMake.push_back(std::move(planned));
        }
    }

    // While a step's plan has faults, its previous assets stay.
    void KeepAll(const Step& step) {
        for (const auto& [id, record] : before)
            if (id.starts_with(step.Name() + ": ")) now.try_emplace(id, record);
    }

    // The calling thread works too: 8 wanted threads and 3 jobs give 2 helpers. The helpers are
    // declared last, so they are joined before `next` and `work` disappear, and the next round can
    // read `now` without the lock.
    void MakeAll(const std::vector<PlannedJob>& jobs) {
        std::atomic<std::size_t> next = 0;
        const auto work = [&] {
            for (std::size_t i; (i = next++) < jobs.size();) Make(jobs[i]);
        };
        const unsigned wanted = builder.threads ? builder.threads : std::max(1u, std::thread::hardware_concurrency());
        std::vector<std::jthread> helpers;
        for (unsigned i = 1; i < std::min<std::size_t>(wanted, jobs.size()); ++i) helpers.emplace_back(work);
        work();
    }

    // Runs on several threads at once. Making and writing happen outside the lock, and exceptions
    // become faults here, since one that left a helper thread would end the program.
    void Make(const PlannedJob& planned) {
        JobRecord record{planned.id, planned.key, {}};
        std::vector<Fault> faults;
        try {
            for (const engine::PackedAsset& asset : planned.job.make()) {
                assets.Write(asset.name, asset.bytes);
                record.Assets.push_back(asset.name);
            }
        } catch (const Faults& thrown) {
            faults = thrown.list;
        } catch (const std::exception& thrown) {
            faults = {{planned.job.name, 0, thrown.what()}};
        }
        const std::lock_guard hold(lock);
        if (faults.empty()) now[planned.id] = std::move(record);
        Blame(faults);
        ++report.made;
        if (builder.onProgress) builder.onProgress(Done(), planned.job.name);
    }

    // With 3 of 10 jobs made in the first round, this gives 0.45 * 0.3 = 0.135. Only Make calls
    // it, under the lock, so `total` is at least 1.
    double Done() const {
        return std::lerp(startOfRound[round], startOfRound[round + 1], double(report.made - madeBefore) / double(total));
    }

    void Blame(const std::vector<Fault>& faults) { report.faults.insert(report.faults.end(), faults.begin(), faults.end()); }

    const Folder &content, &assets;
    const Builder& builder;
    const Records before;
    Records now;
    Report report;
    std::size_t round = 0, total = 0;  // jobs of this round
    int madeBefore = 0;
    std::mutex lock;
};

}  // namespace

Report Builder::Run() {
    class Run run(content, assets, *this);
    for (const Step::Round round : {Step::Round::fromText, Step::Round::fromAssets, Step::Round::fromPictures, Step::Round::packages}) {
        std::vector<Step*> now;
        for (const auto& step : steps)
            if (step->When() == round) now.push_back(step.get());
        run.Round(round, now);
    }
    return run.Finish();
}

}  // namespace builder
