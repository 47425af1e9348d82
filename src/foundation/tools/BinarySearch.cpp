/*
 * Keeps a hash table from key to list position, which Init rebuilds from scratch and Find reads.
 */
#include "foundation/tools/BinarySearch.h"

#include "engine/Log.h"

namespace Service::Tools {

void BinarySearch::Init(const std::vector<std::string>& keys) {
    raw.clear();
    // For the keys a, b, a the table keeps 0 for a.
    for (std::size_t i = 0; i < keys.size(); ++i)
        if (!raw.emplace(keys[i], int(i)).second) engine::LogError("ContainsKey:" + keys[i]);
}

int BinarySearch::Find(std::string_view key) const {
    const auto found = raw.find(key);
    return found == raw.end() ? -1 : found->second;
}

}  // namespace Service::Tools
