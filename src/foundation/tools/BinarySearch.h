// Finds a key's place in a long list of keys: the texts of a language.
#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Service::Tools {

class BinarySearch {
public:
    void Init(const std::vector<std::string>& keys);  // a repeated key keeps its first place and is told in the log
    int Find(std::string_view key) const;             // -1 when there is none

private:
    struct Hash : std::hash<std::string_view> {
        using is_transparent = void;
    };
    std::unordered_map<std::string, int, Hash, std::equal_to<>> raw;
};

}  // namespace Service::Tools
