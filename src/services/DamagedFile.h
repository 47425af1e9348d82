// A file in the data folder is damaged. The servers then don't start, since they would make things worse: the owner restores a copy,
// or sets the files aside and starts without what they held.
#pragma once
#include <filesystem>
#include <stdexcept>
#include <string>
#include <vector>

namespace services {

struct DamagedFile : std::runtime_error {
    DamagedFile(std::vector<std::filesystem::path> all, const std::string& reason)
        : std::runtime_error(all.front().string() + ": " + reason), files(std::move(all)) {}
    const std::vector<std::filesystem::path> files;  // the damaged one, and those that are of no use without it
};

// Reads a file that this server wrote itself, so any error means that it is damaged.
template <class Read> void ReadOwnFile(const std::filesystem::path& file, Read&& read) {
    try {
        read();
    } catch (const std::runtime_error& e) {
        throw DamagedFile({file}, e.what());
    }
}

}  // namespace services
