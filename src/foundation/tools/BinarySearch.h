// Finds the index of a key in a long list, such as the texts of a language.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Service::Tools {

class BinarySearch {
public:
    void Init(const std::vector<std::string>& keys);  // repeated keys are logged, and only the first counts
    int Find(std::string_view key) const;             // -1 when there is none

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, int, Hash, std::equal_to<>> raw;
};

}  // namespace Service::Tools
