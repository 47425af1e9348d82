// The folder with all that the servers keep. One server program at a time: its lock file holds the port, so that a
// second game on the same folder finds the servers that run already.
#pragma once
#include <cstdint>
#include <filesystem>

namespace services {

class DataFolder {
public:
    // Makes the folder, readable by its owner only, and locks it if nobody else has.
    explicit DataFolder(std::filesystem::path);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;

    bool IsOurs() const { return isOurs; }
    void WritePort(std::uint16_t);
    // Of whoever has the folder; waits a moment for one that is just starting. 0 when it does not say.
    std::uint16_t ReadPort() const;

    std::filesystem::path operator/(const char* name) const { return path / name; }
    const std::filesystem::path path;

private:
    // Kept while no servers run, in "reserve": on a full disk they have room to start.
    static constexpr std::int64_t reservedBytes = 4 << 20;
    int lock = -1;
    bool isOurs = false;
};

}  // namespace services
