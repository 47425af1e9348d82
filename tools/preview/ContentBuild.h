// Keeps the game's content up to date with its sources while the preview runs.
#pragma once
#include <filesystem>

namespace preview {

class ContentBuild {
public:
    // Builds what has changed since the last call. True if something has.
    bool Update();
    bool HasFaults() const { return hasFaults; }  // the builder has printed them

private:
    bool hasFaults = false;
    std::filesystem::file_time_type built = std::filesystem::file_time_type::min();
};

}  // namespace preview
