// The folder with all data of the servers. Only one server program uses it at a time: the lock file holds its port, so that a second
// game on the same folder finds the running servers.
#pragma once
#include <cstdint>
#include <filesystem>

namespace services {

class DataFolder {
public:
    // Makes the folder, readable by its owner only, and locks it unless another program has.
    explicit DataFolder(std::filesystem::path);
    ~DataFolder();
    DataFolder(const DataFolder&) = delete;

    bool IsOurs() const { return isOurs; }
    void WritePort(std::uint16_t);
    // The port of the program that locked the folder; waits a moment if it is just starting. 0 if it names none.
    std::uint16_t ReadPort() const;

    std::filesystem::path operator/(const char* name) const { return path / name; }
    const std::filesystem::path path;

private:
    // The size of "reserve", a file kept while no servers run, so that they can start on a full disk.
    static constexpr std::int64_t reservedBytes = 4 << 20;
    int lock = -1;
    bool isOurs = false;
};

}  // namespace services
