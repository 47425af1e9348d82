/*
 * Keeps entries in the order they were added and finds them by name with a linear search. The
 * calling methods all end in Run, which executes one function and then removes the entry if it was
 * meant for a single call. RunEach and Clear walk a copy of the list, because entries can be added
 * or removed on the way.
 */
#include "foundation/jobs/FunctionCalling.h"

#include "engine/Guarded.h"

namespace Service::Tools {

FunctionCalling::Entry FunctionCalling::Put(std::string_view functionName, std::string_view tag, bool isOnecTime, callback function) {
    // The known entry keeps its place, tag and one-time flag, whatever is passed now.
    if (const Entry known = Get(functionName)) {
        known->Function = std::move(function);
        return known;
    }
    return Functions.emplace_back(
        std::make_shared<FunctionCallingData>(std::move(function), std::string(functionName), isOnecTime, std::string(tag)));
}

FunctionCalling::Entry FunctionCalling::Get(std::string_view functionName) const {
    for (const Entry& e : Functions)
        if (e->Name == functionName) return e;
    return nullptr;
}

void FunctionCalling::Run(const Entry& entry, const Formula& formula, const OnFinish& onfinish) {
    const callback function = entry->Function;  // a copy, since it may be replaced while it runs
    if (function) engine::Guarded(nullptr, [&] { function(formula, onfinish); });
    if (entry->IsCallOnecTime) Des(std::string(entry->Name));
}

void FunctionCalling::Call(std::string_view functionName, const Formula& formula, const OnFinish& onfinish) {
    if (const Entry entry = Get(functionName)) Run(entry, formula, onfinish);
}

// A null tag selects every entry; an empty one selects those without a tag. The copied list fixes
// who runs: a function added meanwhile waits for the next call, and one removed meanwhile still
// runs.
void FunctionCalling::RunEach(const std::string_view* tag, const Formula& formula, const OnFinish& onfinish) {
    if (Functions.empty()) {
        if (onfinish) onfinish();
        return;
    }
    for (const auto all = Functions; const Entry& entry : all)
        if (!tag || entry->Tag == *tag) Run(entry, formula, onfinish);
}
void FunctionCalling::CallAll(const Formula& formula, const OnFinish& onfinish) { RunEach(nullptr, formula, onfinish); }
void FunctionCalling::CallAll(std::string_view tag, const Formula& formula, const OnFinish& onfinish) { RunEach(&tag, formula, onfinish); }

void FunctionCalling::Des(std::string_view functionName) {
    const auto found = std::find_if(Functions.begin(), Functions.end(), [&](const Entry& e) { return e->Name == functionName; });
    if (found != Functions.end()) Functions.erase(found);
}
void FunctionCalling::Clear(std::string_view tag) {
    for (const auto all = Functions; const Entry& entry : all)
        if (entry->Tag == tag) Des(entry->Name);
}

}  // namespace Service::Tools
