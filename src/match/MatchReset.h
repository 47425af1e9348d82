// Each match begins clean: code that keeps something for the length of a match registers here how to clear it.
//
//     const bool isReset = MatchReset::Add([] { counters.clear(); });     // once, beside the static it resets
#pragma once
#include <functional>
#include <vector>

namespace MatchReset {

inline std::vector<std::function<void()>>& All() {
    static std::vector<std::function<void()>> all;
    return all;
}
inline bool Add(std::function<void()> forget) {
    All().push_back(std::move(forget));
    return true;
}
inline void Run() {
    for (const auto& forget : All()) forget();
}

}  // namespace MatchReset
