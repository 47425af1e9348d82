// A folder of content or of assets, read by names below it ("models/fox.txt").
#pragma once
#include <filesystem>
#include <string>
#include <string_view>
#include <vector>

namespace builder {

class Folder {
public:
    explicit Folder(std::filesystem::path p) : path(std::move(p)) {}

    // Names of all files with this beginning and ending, sorted.
    std::vector<std::string> Names(std::string_view start, std::string_view end = {}) const;
    bool Has(const std::string& name) const { return std::filesystem::is_regular_file(path / name); }
    std::string Read(const std::string& name) const;                   // throws Faults when it cannot be read
    void Write(const std::string& name, std::string_view bytes) const;  // whole or not at all
    void Remove(const std::string& name) const;                        // with the folders that it leaves empty
    const std::filesystem::path& Path() const { return path; }

private:
    std::filesystem::path path;
};

}  // namespace builder
